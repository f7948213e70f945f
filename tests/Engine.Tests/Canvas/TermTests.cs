namespace Engine.Tests;

public sealed class TermTests : TestGame
{
    [Fact]
    public void ATermFollowsTheLanguageAlsoWhileItsNodeIsInactive()
    {
        Asset("packages.json", """{ "baseFolder": "Art", "folders": [ { "folder": "Art", "package": "Main" } ] }""");
        Asset("Art/Languages/en.json", """{ "common/play": "Play", "common/stop": "Stop" }""");
        Asset("Art/Languages/de-DE.json", """{ "common/play": "Spielen", "common/stop": "Halt" }""");
        Wait(Packages.Open("Main"));
        Localization.Language = "en";
        var node = Template.Parse("""<Node name="n" active="false"> <Rect/> <ContentSize/> <Text term="common/play"/> </Node>""", "n").Instantiate();
        var text = node.Get<Text>()!;
        float width = node.Rect!.Width;
        Assert.True(width > 0);
        node.Active = true;
        Assert.Equal(("Play", width), (text.Value, node.Rect.Width));
        Localization.Language = "de-DE";
        Assert.Equal("Spielen", text.Value);
        Assert.True(node.Rect.Width > width);
        node.Active = false;
        Localization.Language = "en";
        node.Active = true;
        Assert.Equal(("Play", width), (text.Value, node.Rect.Width));
        text.Term = "common/stop";
        Assert.Equal("Stop", text.Value);
        text.Value = "7";
        Localization.Language = "de-DE";
        Assert.Equal(("7", ""), (text.Value, text.Term));
    }
}
