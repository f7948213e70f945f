using System.Reflection;
using Engine;
using Pelko.UI;
using QXGame;

namespace Play.Tests;

/// <summary>
/// Pages of ready-made pieces, so that they are seen and can be tried. Each method that takes a node fills an empty page; its pictures bear
/// its name, and that name with "Light" and "Arabic".
/// </summary>
static partial class Gallery
{
    const string EmptyPage = """
        <Node name="page">
          <Rect anchors="0 0 1 1"/>
          <Canvas overrideSorting="true" sortingLayer="NotifyLayer" sortingOrder="1000"/>
          <Image/> <ThemeImage themeSo="Themes/Ground"/>
        </Node>
        """;

    /// <summary>All shared pieces of the game's interface.</summary>
    const string Pieces = """
        <Node name="Gallery">
          <Rect anchors="0 0 1 1"/>
          <Canvas overrideSorting="true" sortingLayer="NotifyLayer" sortingOrder="1000"/>
          <Image/> <ThemeImage themeSo="Themes/Ground"/>
          <Node name="coins" template="Shared/CoinCounter"> <Node name="panel"> <Node name="txt_coin"> <Text text="1240"/> </Node> </Node> </Node>
          <Node name="title" template="Shared/PageTitle"> <Text term="settings/title"/> </Node>
          <Node name="tag" template="Shared/DifficultyTag"> <Node name="text" template="Shared/DifficultyText"> <Text text="HARD" color="#F29A55"/> </Node> </Node>
          <Node name="settings" template="Shared/RoundButton"> <Rect anchors="1 1 1 1" position="-92 -100"/> <Node name="icon"> <Image sprite="icons/settings"/> </Node> </Node>
          <Node name="sound" template="Shared/Row">
            <Rect anchors="0.5 1 0.5 1" position="0 -282"/>
            <Node name="text" template="Shared/RowText"> <Text term="settings/sound"/> </Node> <Node name="switch" template="Shared/Switch"/>
          </Node>
          <Node name="music" template="Shared/Row">
            <Rect anchors="0.5 1 0.5 1" position="0 -430"/>
            <Node name="text" template="Shared/RowText"> <Text term="settings/music"/> </Node>
            <Node name="switch" template="Shared/Switch"> <Node name="on" active="false"/> <Node name="off" active="true"/> </Node>
          </Node>
          <Node name="heading" template="Shared/SectionHeading"> <Rect anchors="0.5 1 0.5 1" position="0 -536"/> <Text term="settings/information"/> </Node>
          <Node name="contact" template="Shared/Row">
            <Rect anchors="0.5 1 0.5 1" position="0 -644"/>
            <Node name="text" template="Shared/RowText"> <Text term="settings/contact"/> </Node> <Node name="arrow" template="Shared/RowArrow"/>
          </Node>
          <Node name="panel" template="Shared/Panel">
            <Rect position="0 -240" size="900 820"/>
            <Node name="close" template="Shared/CloseButton"/>
            <Node name="title" template="Shared/PanelTitle"> <Text term="revive/title"/> </Node>
            <Node name="picture" template="Shared/PanelPicture"> <Rect position="0 -350" size="210 210"/> <Image sprite="icons/heart_mended"/> </Node>
            <Node name="video" template="Shared/MainButton">
              <Rect anchors="0.5 0 0.5 0" position="0 304"/>
              <Node name="context">
                <Node name="icon" template="Shared/ButtonIcon"> <Image sprite="icons/video" color="#30232A"/> </Node>
                <Node name="caption" template="Shared/MainCaption"> <Text term="revive/video"/> </Node>
              </Node>
            </Node>
            <Node name="buy" template="Shared/SecondButton">
              <Rect anchors="0.5 0 0.5 0" position="0 132"/>
              <Node name="context">
                <Node name="icon" template="Shared/ButtonIcon"> <Image sprite="icons/coin"/> </Node>
                <Node name="caption" template="Shared/SecondCaption"> <Text text="300"/> </Node>
              </Node>
            </Node>
          </Node>
          <Node name="toast" template="Shared/Toast"> <Rect position="0 -740"/> <Node name="text" template="Shared/ToastText"> <Text term="common/not_enough_coins"/> </Node> </Node>
          <Node name="rays" template="Shared/RoundButton"> <Rect anchors="0 0 0 0" position="96 180"/> <Node name="icon"> <Image sprite="icons/rays_off"/> </Node> </Node>
          <Node name="hint" template="Shared/AccentRoundButton"> <Rect anchors="1 0 1 0" position="-96 180"/> <Node name="icon"> <Image sprite="icons/hint"/> </Node> </Node>
          <Node name="stars" template="Shared/RatingStars"> <Rect anchors="0.5 0 0.5 0" position="0 84"/> </Node>
        </Node>
        """;

    public static void Show(Player player, Theme theme, string language = "en")
    {
        Open(player, Pieces, theme, language).Find<UIRatingStars>("stars")!.Value = 4;
        player.Wait(0.5);
    }

    /// <summary>What fills each page, by its name.</summary>
    public static Dictionary<string, Action<Node>> Pages { get; } =
        typeof(Gallery).GetMethods(BindingFlags.Static | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            .Where(static method => method.GetParameters() is [{ ParameterType: var type }] && type == typeof(Node))
            .ToDictionary(static method => method.Name, static method => method.CreateDelegate<Action<Node>>());

    /// <summary>The moment of each picture, by its name.</summary>
    public static IEnumerable<KeyValuePair<string, Action<Player>>> Moments => Pages.Keys.SelectMany(static page => new Dictionary<string, Action<Player>>
    {
        [page] = player => Show(player, page),
        [page + "Light"] = player => Show(player, page, Theme.Light),
        [page + "Arabic"] = player => Show(player, page, Theme.Dark, "ar"),
    });

    public static Node Show(Player player, string page, Theme theme = Theme.Dark, string language = "en")
    {
        player.WaitForBoard();
        var shown = Open(player, EmptyPage, theme, language);
        Pages[page](shown);
        player.Wait(0.5);
        return shown;
    }

    /// <summary>Covers the game with a page.</summary>
    public static Node Open(Player player, string page, Theme theme, string language = "en")
    {
        player.WaitForStart();
        ThemeManager.Instance.CurrentTheme = theme;
        Localization.Language = language;
        return Template.Parse(page, "gallery").Instantiate(Scene.Find("UIRoot/Root"));
    }
}
