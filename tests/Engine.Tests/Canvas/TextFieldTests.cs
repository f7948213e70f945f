using System.Numerics;

namespace Engine.Tests;

/// <summary>Someone writes in fields of 400 units, whose letters are white and whose caret is red.</summary>
public sealed class TextFieldTests : CanvasGame
{
    readonly List<string> _heard = [];

    TextField Make(string name, string text = "", string field = "", string align = "Left", int y = 0)
    {
        var made = Show($"""
            <Node name="{name}">
              <Rect position="0 {y}" size="440 200"/> <EmptyImage/> <TextField placeholder="@./hint" caretColor="#FF0000" {field}/>
              <Node name="hint"> <Rect/> <Text text="Write here"/> </Node>
              <Node name="text"> <Rect size="400 160"/> <Text size="50" align="{align}"/> </Node>
            </Node>
            """).Find<TextField>(name)!;
        made.Value = text;
        made.Submitted += value => _heard.Add($"{name} submitted {value}");
        made.Left += value => _heard.Add($"{name} left {value}");
        return made;
    }

    /// <summary>Presses keys such as "Shift+Left" one after the other; what stands in quotation marks is typed.</summary>
    void Press(string keys)
    {
        foreach (var part in keys.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var names = part.Split('+');
            if (part[0] == '\'')
                Host.Type(part.Trim('\''));
            else
                Host.Press(Enum.Parse<Key>(names[^1]), names[..^1].Aggregate(Modifiers.None, (all, name) => all | Enum.Parse<Modifiers>(name)));
            Frames();
        }
    }

    /// <summary>Gives a field the keyboard, presses keys, and tells what is written then.</summary>
    string Write(TextField field, string keys)
    {
        field.Activate();
        Press(keys);
        return field.Value;
    }

    [Theory]
    [InlineData("one two", "End", "one two|")]
    [InlineData("one two", "", "|")]
    [InlineData("one two", "Left", "|one two")]
    [InlineData("one two", "End Left Delete Home Delete", "|ne tw")]
    [InlineData("one, two", "End Control+Left", "one, |two")]
    [InlineData("one, two", "Home Control+Right", "one, |two")]
    [InlineData("one two", "End Control+Backspace", "one |")]
    [InlineData("one two", "Home Shift+Right Shift+Right", "|e two")]
    [InlineData("one two", "End Left Shift+Home", "|o")]
    [InlineData("one two", "Control+X Control+V Control+V", "one twoone two|")]
    [InlineData("one two", "End Shift+Control+Left Control+C Home Control+V", "two|one two")]
    [InlineData("one two", "End Control+C Control+V", "one twobefore|")]
    [InlineData("one two", "End Control+Alt+A", "one two|")]
    [InlineData("ae\u0301", "End Left", "a|e\u0301")]
    [InlineData("x👨‍👩‍👧👍🏽", "End Backspace Left", "x|👨‍👩‍👧")]
    [InlineData("שלום", "End Right", "שלו|ם")]
    [InlineData("שלום abc", "End Left Right Right", "שלום a|bc")]
    [InlineData("", "'Hi' Control+A 'Shift'", "Shift|")]
    public void KeysMoveAndChangeWhatTheyShould(string text, string keys, string expected)
    {
        Engine.Host.Clipboard = "before";
        Assert.Equal(expected, Write(Make("field", text), $"{keys} '|'"));
    }

    /// <summary>A tab in a text becomes a blank.</summary>
    [Theory]
    [InlineData("'t' 'w' 'o' '\t' 'x' 'y' Control+Z", "one two |")]
    [InlineData("'t' 'w' 'o' '\t' 'x' 'y' Control+Z Control+Z Control+Z", "one |")]
    [InlineData("'t' 'w' 'o' '\t' 'x' Control+Z Control+Z Control+Y Shift+Control+Z Control+Y", "one two x|")]
    [InlineData("'t' 'w' Backspace Backspace Backspace Control+Z", "one tw|")]
    [InlineData("'t' Left 'u' Control+Z", "one |t")]
    [InlineData("'t' Control+V Control+V Control+Z", "one tpasted|")]
    [InlineData("'t' Control+Z 'u' Control+Y", "one u|")]
    [InlineData("Home Backspace End 't' Control+Z", "one |")]
    [InlineData("Control+A 'x' Control+Z", "one |")]
    public void UndoAndRedoGoByWords(string keys, string expected)
    {
        Engine.Host.Clipboard = "pasted";
        Assert.Equal(expected, Write(Make("field", "one "), $"End {keys} '|'"));
    }

    [Fact]
    public void TabGoesThroughTheFieldsThatAnswer()
    {
        var fields = new[] { "first", "off", "mute", "last" }.Select((name, i) => Make(name, name, y: 500 - 250 * i)).ToArray();
        fields[1].Node.Active = false;
        fields[2].Node.Add<CanvasGroup>().interactable = false;
        fields[0].Activate();
        Press("Tab 'a' Tab 'b' Shift+Tab Shift+Tab End 'c'");
        Assert.Equal("bc, off, mute, a", string.Join(", ", fields.Select(static field => field.Value)));
        Assert.Equal("first left first, last left a, first left b, last left a", string.Join(", ", _heard));
    }

    [Fact]
    public void TabScrollsToTheFieldThatItReaches()
    {
        var content = Show("""
            <Node name="list"> <Rect size="800 1000"/> <EmptyImage/> <ScrollView content="@list/content"/>
              <Node name="content"> <Rect anchors="0 1 1 1" pivot="0.5 1" size="0 3000"/> </Node>
            </Node>
            """).Find("list/content")!;
        var (first, far) = (Make("first"), Make("far", y: -1000));
        first.Node.SetParent(content, keepWorld: true);
        far.Node.SetParent(content, keepWorld: true);
        first.Activate();
        Press("Tab");
        Frames(120);
        Assert.Equal((600, true), (MathF.Round(content.Rect!.AnchoredPosition.Y), far.IsEdited));
        Press("Tab");
        Frames(120);
        Assert.Equal((400, true), (MathF.Round(content.Rect.AnchoredPosition.Y), first.IsEdited));
    }

    [Theory]
    [InlineData("one", "End Enter 'two' Up", "one|\ntwo")]
    [InlineData("one", "End Enter 'two' Enter Enter Enter 'three'", "one\ntwo\nthree|")]
    [InlineData("one two three four five six", "Control+Home End", "one two three| four five six")]
    [InlineData("one two three four five six", "Control+Home Down", "one two three |four five six")]
    [InlineData("one two three four five six", "Up Up", "|one two three four five six")]
    public void SeveralLinesWrapAndAreWalked(string text, string keys, string expected) =>
        Assert.Equal(expected, Write(Make("field", text, "lines=\"3\"", "TopLeft"), $"{keys} '|'"));

    /// <summary>The next letter of the same script appears at the caret; the texts stand on the left of their field.</summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("abc", "abc")]
    [InlineData("שלום", "")]
    [InlineData("abc שלום", "abc ")]
    [InlineData("שלום abc", "abc")]
    [InlineData("שלום 42", "42")]
    [InlineData("abc ", "abc ")]
    public void TheCaretStandsWhereTheNextLetterWillAppear(string text, string onItsLeft)
    {
        var field = Make("field", text);
        field.Activate();
        Press("End");
        var measure = Make("measure", onItsLeft + ".").text;
        float width = measure.PreferredSize.X;
        measure.Value = ".";
        Assert.Equal(340 + width - measure.PreferredSize.X, Engine.Input.Keyboard!.Caret!.Value.Left, 1.0);
    }

    [Fact]
    public void OnlyTheOneWhoWritesHearsTheKeys()
    {
        var (first, second) = (Make("first"), Make("second", y: 500));
        new Node().Add<InputTests.Watcher>().Updated = () => _heard.AddRange(Enum.GetValues<Key>().Where(Engine.Input.WentDown).Select(key => $"{key}"));
        Press("A");
        Tap(540, 960);
        Press("'A' Enter 'B'");
        Tap(540, 1460);
        Press("'C'");
        Tap(540, 960);
        Press("Escape Escape");
        Assert.Equal("A, first left A, first submitted A, B, second left C, first left A, Escape", string.Join(", ", _heard));
        Assert.Equal(("A", "C"), (first.Value, second.Value));
    }

    /// <summary>Escape leaves a field, and while it is still held it must not close the page around it as well.</summary>
    [Fact]
    public void AHeldKeyRepeatsOnlyForWhoHeardItFirst()
    {
        var (first, second) = (Make("first", "abc"), Make("second", "abc", y: 500));
        first.Activate();
        Press("End");
        Host.KeyDown(Key.Backspace);
        Host.KeyDown(Key.Backspace, repeats: true);
        Frames();
        second.Activate();
        Host.KeyDown(Key.Backspace, repeats: true);
        Frames();
        second.Leave();
        Host.KeyDown(Key.Backspace, repeats: true);
        Frames();
        Assert.Equal(("a", "abc", false), (first.Value, second.Value, Engine.Input.IsDown(Key.Backspace)));
    }

    [Fact]
    public void MarkupIsShownAsItIsTyped()
    {
        var field = Make("field");
        Assert.Equal("<color=#0000FF>A", Write(field, "'<color=#0000FF>A'"));
        Assert.True(FindInk(color => color.Blue > 128 && color.Red < 64).IsEmpty);
        Assert.InRange(field.text.PreferredSize.X, 400, 500);
    }

    [Theory]
    [InlineData("", "Left", "incomprehensibilities of a long line")]
    [InlineData("", "Right", "incomprehensibilities of a long line")]
    [InlineData("", "Middle", "שלום שלום שלום שלום שלום שלום")]
    [InlineData("lines=\"20\"", "TopLeft", "a\nb\nc\nd\ne\nf")]
    public void ALongTextMovesWithTheCaretBehindItsEdges(string lines, string align, string text)
    {
        var field = Make("field", text, lines, align);
        var begin = FindInk(color => color.Green > 128);
        field.Activate();
        foreach (var keys in new[] { "End Left Left Left", "Control+Home", "Control+End Backspace" })
        {
            Press(keys);
            var (ink, caret) = (FindInk(color => color.Green > 128), Engine.Input.Keyboard!.Caret!.Value);
            Assert.True(ink.Left >= 338 && ink.Right <= 742 && ink.Top >= 880 && ink.Bottom <= 1040, $"{keys}: {ink}");
            Assert.True(caret.Left >= 339 && caret.Left <= 741 && caret.Top >= 879 && caret.Bottom <= 1041, $"{keys}: {caret}");
        }
        Press("Escape");
        Assert.Equal(begin, FindInk(color => color.Green > 128));
    }

    [Fact]
    public void FingersPutTheCaretAndSelect()
    {
        var field = Make("field", "one two three");
        float width = field.text.PreferredSize.X;
        Tap(540, 960);
        Assert.Equal("x", Typed("x"));
        Frames(30);
        Tap(340 + width, 960);
        Assert.Equal("one two threex", Typed("x"));
        Frames(30);
        Tap(340 + width / 2, 960);
        Tap(340 + width / 2, 960);
        Assert.Equal("one x three", Typed("x"));
        Frames(30);
        Drag(new(340 + width, 960), new(300, 960), new(200, 1400));
        Assert.Equal("x", Typed("x"));

        string Typed(string text)
        {
            Host.Type(text);
            Frames();
            var value = field.Value;
            field.Value = "one two three";
            return value;
        }
    }

    [Fact]
    public void ADragScrollsTheListUnlessItBeginsWhereOneWrites()
    {
        var view = Show("""
            <Node name="list"> <Rect size="800 1000"/> <EmptyImage/> <ScrollView content="@list/content"/>
              <Node name="content"> <Rect anchors="0 1 1 1" pivot="0.5 1" size="0 3000"/> </Node>
            </Node>
            """);
        var content = view.Find("list/content")!;
        var field = Make("field", "abc");
        field.Node.SetParent(content, keepWorld: true);
        Drag(new(540, 960), new(540, 1000), new(540, 1040));
        float way = content.Rect!.AnchoredPosition.Y;
        Assert.True(way >= 40 && !field.IsEdited);
        Frames(200);
        way = content.Rect.AnchoredPosition.Y;
        field.Activate();
        var middle = field.Node.Rect!.ToScreen(default);
        Drag(middle, middle + new Vector2(0, 40), middle + new Vector2(0, 80));
        Assert.Equal((way, true), (content.Rect.AnchoredPosition.Y, field.IsEdited));
    }

    [Fact]
    public void AnInputMethodWritesOnlyWhatIsFinished()
    {
        var field = Make("field", "abc");
        field.Activate();
        Press("End Left");
        Host.Compose("ni");
        Press("Backspace Enter");
        Assert.Equal(("abc", "abnic"), (field.Value, field.text.Value));
        Host.Type("你");
        Host.Compose("hao");
        Frames();
        Assert.Equal(("ab你c", "ab你haoc"), (field.Value, field.text.Value));
        Tap(540, 100);
        Assert.Equal(("ab你haoc", "ab你haoc", false), (field.Value, field.text.Value, field.IsEdited));
    }

    [Theory]
    [InlineData("lines=\"1\"", "50\r\n", "50")]
    [InlineData("lines=\"1\"", "a\tb\nc", "a b c")]
    [InlineData("lines=\"2\"", "a\nb\nc", "a\nb c")]
    [InlineData("most=\"3\"", "👍🏽e\u0301xyz", "👍🏽e\u0301x")]
    [InlineData("most=\"0\"", "abc", "before")]
    public void WhatDoesNotFitIsLeftOut(string limits, string pasted, string expected)
    {
        Engine.Host.Clipboard = pasted;
        Assert.Equal(expected, Write(Make("field", "before", limits), "Control+A Control+V"));
    }

    [Fact]
    public void AFieldThatGoesAwayGivesUpTheKeyboard()
    {
        var field = Make("field", "abc");
        field.Activate();
        var copy = field.Node.Clone().Get<TextField>()!;
        Frames();
        Assert.Equal((true, false, "abc"), (field.IsEdited, copy.IsEdited, copy.Value));
        field.Node.Active = false;
        Assert.Equal((false, null, "field left abc"), (field.IsEdited, Engine.Input.Keyboard, string.Join(", ", _heard)));
    }

    [Fact]
    public void ACaretAtRestCostsTwoPicturesASecond()
    {
        var field = Make("field", "abc");
        field.Activate();
        Assert.InRange(CountPictures(10), 18, 22);
        Host.Stage.Focus(false);
        Assert.InRange(CountPictures(10), 0, 1);
        field.Leave();
        Assert.InRange(CountPictures(10), 0, 2);
    }

    int CountPictures(int seconds)
    {
        int pictures = 0;
        for (int i = 0; i < seconds * 60; i++)
            Host.Stage.Step(1 / 60.0, () => pictures++);
        return pictures;
    }

    /// <summary>Does whatever a player can do, in any order.</summary>
    [Fact]
    public void AnythingCanBeTyped()
    {
        string[] pieces = ["a", "Wort ", " ", "\n", "-", "مرحبا", "שלום ", "中文字", "👍🏽", "\uD83D", "\uDC4D", "\u0301", "\u200F", "12,5%", "(", "<color=#FF0000>", "\t", "\0", "ไทย", "\u00AD", "ﷺ"];
        var keys = Enum.GetValues<Key>();
        List<string> logged = [];
        void Note(LogLevel level, string line) => logged.Add(line);
        EngineLog.Written += Note;
        for (int seed = 0; seed < 15; seed++)
        {
            var random = new Random(seed);
            var field = Make("field", field: $"lines=\"{random.Next(1, 4)}\"", align: $"{(TextAlign)random.Next(9)}");
            field.Activate();
            for (int i = 0; i < 100; i++)
            {
                switch (random.Next(6))
                {
                    case 0 or 1:
                        Engine.Host.Clipboard = pieces[random.Next(pieces.Length)];
                        Host.Press(Key.V, Modifiers.Control);
                        break;
                    case 2:
                        Host.Compose(random.Next(2) == 0 ? "" : "ni hao");
                        break;
                    case 3:
                        Tap(random.Next(300, 780), random.Next(860, 1060));
                        break;
                    default:
                        Host.Press(keys[random.Next(keys.Length)], (Modifiers)random.Next(4));
                        break;
                }
                Frames();
                field.Activate();
                var caret = Engine.Input.Keyboard!.Caret!.Value;
                Assert.True(caret.Left >= 339 && caret.Left <= 741, $"{seed}: {caret} in '{field.Value}'");
            }
            Host.Picture(54, 96);
            field.Node.DestroyNow();
        }
        EngineLog.Written -= Note;
        Assert.Empty(logged);
    }
}
