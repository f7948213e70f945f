using System.Numerics;
using Engine;
using Engine.Tests;
using TQ;

namespace Framework.Tests;

public sealed class MirrorTests : TestGame
{
    const string Page = """
        <Node name="page">
          <Rect size="400 400"/>
          <ReverseRoot/>
          <Node name="left"> <Rect size="100 50" pivot="0 0.5"/> <Text text="a" align="Left"/> </Node>
          <Node name="middle"> <Rect size="100 50"/> <Text text="b" align="Top"/> </Node>
          <Node name="kept" scale="2 1"> <KeepReverse/> <Node name="text"> <Text text="c" align="BottomRight"/> </Node> </Node>
          <Node name="turned" scale="-1 1"> <KeepReverse/> </Node>
          <Node name="badge"> <KeepReverseWhenAdded/> </Node>
        </Node>
        """;

    static MirrorTests() => Template.Register(typeof(ReverseRoot).Assembly);

    [Fact]
    public void PagesAreMirroredForThoseWhoReadFromTheRight()
    {
        var page = Template.Parse(Page, "page").Instantiate();
        Assert.Equal("1, 1 Left, 1 Top, 2, 1 BottomRight, -1, 1", Describe(page));
        Assert.Equal(50, MiddleOfText(page));
        Assert.Equal(new Vector2(5, 1), MoveTo(page, 5));

        Localization.Language = "ar";
        page = Template.Parse(Page, "page").Instantiate();
        const string Mirrored = "-1, -1 Right, -1 Top, -2, 1 BottomRight, -1, -1";
        Assert.Equal(Mirrored, Describe(page));
        Assert.Equal(-50, MiddleOfText(page));
        page.Get<ReverseRoot>()!.Reverse();
        Assert.Equal(Mirrored, Describe(page));
        Assert.Equal(new Vector2(-5, 1), MoveTo(page, 5));
        Localization.Language = "en";
        Assert.Equal("1, 1 Left, 1 Top, 2, 1 BottomRight, 1, -1", Describe(page));
    }

    static Vector2 MoveTo(Node node, float x)
    {
        node.MoveTo(new Vector2(x, 1), 1).FixRTL().Complete();
        return new Vector2(node.LocalPosition.X, node.LocalPosition.Y);
    }

    static float MiddleOfText(Node page)
    {
        var text = page.Find("left")!;
        return text.PointToWorld(new Vector2(text.Rect!.Area.X + text.Rect.Width / 2, 0)).X;
    }

    /// <summary>How each part is scaled sideways, and to where its text is aligned.</summary>
    static string Describe(Node page) => string.Join(", ", new[] { ".", "left", "middle", "kept", "kept/text", "turned", "badge" }
        .Select(path => path == "." ? page : page.Find(path)!)
        .Select(static part => $"{part.LocalScale.X} {part.Get<Text>()?.Align}".TrimEnd()));
}
