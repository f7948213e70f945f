/*
 * Shows text fields in three states on one page: empty with its hint, with a text that is too
 * long, and being written in with a selection. The page is described by the text below, opened
 * through Gallery, and then played with real typing and key presses.
 */
using Engine;
using QXGame;

namespace Play.Tests;

/// <summary>Fields that someone writes in.</summary>
static partial class Pictures
{
    /// <summary>
    /// Its canvas has its own sorting, so the page lies above what the game shows. "empty" has no
    /// text and so shows the hint its placeholder points to; "long" begins with more text than
    /// fits; "advice" takes up to 12 lines and is the field that gets the typing.
    /// </summary>
    const string FieldPage = """
        <Node name="Fields">
          <Rect anchors="0 0 1 1"/>
          <Canvas overrideSorting="true" sortingLayer="NotifyLayer" sortingOrder="1000"/>
          <Image/> <ThemeImage themeSo="Themes/Ground"/>
          <Node name="empty" template="Shared/Row">
            <Rect anchors="0.5 1 0.5 1" position="0 -282"/> <TextField placeholder="@./hint"/>
            <Node name="hint" template="Shared/RowText"> <Text text="Your name"/> <ThemeText themeSo="Themes/MutedText"/> </Node>
            <Node name="text" template="Shared/RowText"/>
          </Node>
          <Node name="long" template="Shared/Row">
            <Rect anchors="0.5 1 0.5 1" position="0 -430"/> <TextField/>
            <Node name="text" template="Shared/RowText"> <Text text="What is longer than its field shows its begin" leastSize="0"/> </Node>
          </Node>
          <Node name="advice" template="Shared/Panel">
            <Rect position="0 40" size="984 640"/> <TextField lines="12" caretColor="#F4BB49"/>
            <Node name="text"> <Rect anchors="0 0 1 1" size="-96 -96"/> <Text size="42" align="TopLeft"/> <ThemeText themeSo="Themes/InkText"/> </Node>
          </Node>
        </Node>
        """;

    static void Fields(Player player)
    {
        Gallery.Open(player, FieldPage, Theme.Dark).Find<TextField>("advice")!.Activate();
        // The field must be active before anything is typed. The text tries three things at once:
        // a line break, a "<color>" that has to appear as written and not act as a tag, and
        // letters that run from right to left.
        player.Type("The cats are lovely, and so is the thread.\nMore levels with <color> please! \u05e9\u05dc\u05d5\u05dd");
        for (int i = 0; i < 3; i++)
            player.Press(Key.Left, Modifiers.Shift | Modifiers.Control);
    }
}
