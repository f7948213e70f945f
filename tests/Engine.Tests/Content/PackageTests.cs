namespace Engine.Tests;

[Settings]
public sealed class Garden
{
    [System.ComponentModel.DataAnnotations.Range(0.5, 8)] public float beds = 1;
    public Template flower = null!;
    public List<Petal> petals = [];
}

public class PackageTests : TestGame
{
    public PackageTests()
    {
        Asset("packages.json", """
            { "baseFolder": "Game/Art", "folders": [
              { "folder": "Game/Art", "package": "Main" },
              { "folder": "Game/Art/Levels", "package": "Main", "byName": true, "tags": ["levels"] },
              { "folder": "Game/More", "package": "More", "byName": true } ] }
            """);
        Asset("Game/Art/UI/Rose.xml", """<Node name="rose"><Flower count="4"/></Node>""");
        Asset("Game/Art/Levels/Hard/level_2.json", "two");
        Asset("Game/Art/Levels/level_1.json", "one");
        Asset("Game/More/Garden.json", """{ "beds": 3, "flower": "UI/Rose", "petals": [ { "name": "p" } ] }""");
        Asset("Game/Other/unlisted.txt", "");
        Asset("Resources/Boot.xml", """<Node name="boot"/>""");
        Asset("Resources/setting/page.txt", "settings");
        Asset("Resources/rating/page.txt", "stars");
    }

    static byte[] Invert(byte[] bytes) => [.. bytes.Select(static b => (byte)~b)];

    [Theory]
    [InlineData(PackageMode.Loose)]
    [InlineData(PackageMode.Packed)]
    public void BothModesHoldTheSameAssetsAtTheSameAddresses(PackageMode mode)
    {
        if (mode == PackageMode.Packed)
        {
            PackageWriter.Write(Stage.Settings.Folders.Assets, Path.Combine(Home, "packed"), Invert);
            Directory.Delete(Stage.Settings.Folders.Assets, true);
            Directory.Move(Path.Combine(Home, "packed"), Stage.Settings.Folders.Assets);
            Packages.Unscramble = Invert;
        }
        Assert.Equal(mode, Packages.Mode);
        Assert.Equal("boot", Packages.LoadResource<Template>("Boot").Name);
        Assert.Equal(("settings", "stars"), (Packages.LoadResource<string>("setting/page"), Packages.Find<string>("rating/page.txt")));
        Assert.Null(Packages.TryGet("Main"));
        var (main, more) = (Wait(Packages.Open("Main")), Wait(Packages.Open("More")));
        Assert.Same(main, Packages.TryGet("Main"));
        Assert.Equal(["level_2", "level_1", "Assets/Game/Art/UI/Rose"], main.Entries.Select(entry => entry.Address));
        Assert.Equal(["Game/Art/Levels/Hard/level_2.json", "Game/Art/Levels/level_1.json"], main.WithTag("levels").Select(entry => entry.Path));
        Assert.Equal((true, true, false), (main.Holds("Assets/Game/Art/UI/Rose.asset"), main.Holds("level_1"), main.Holds("level_3")));
        Assert.Equal("one", Wait(main.LoadAsync<string>("level_1")));
        Assert.Equal("two"u8, main.LoadBytes("level_2"));
        var garden = more.Load<Garden>("Garden");
        Assert.Equal((3, "p"), (garden.beds, garden.petals[0].name));
        Assert.Same(main.Load<Template>("Assets/Game/Art/UI/Rose"), garden.flower);
        Assert.Same(garden, Wait(more.LoadAsync<Garden>("Garden")));
        Wait(Ahead());
        Assert.Same(Packages.Find<Template>("UI/Rose"), garden.flower);
        more.Forget("Garden");
        Assert.NotSame(garden, more.Load<Garden>("Garden"));
        Packages.Close("More");
        Assert.Contains("closed", Assert.Throws<AssetException>(() => more.LoadBytes("Garden")).Message);
    }

    static async Task Ahead()
    {
        await Packages.LoadAhead<Template>("UI");
        await Packages.LoadAhead<SoundClip>("UI");
    }

    [Fact]
    public void WhatIsWrongIsNamed()
    {
        static string Fault(Action action) => Assert.Throws<AssetException>(action).Message;
        Assert.Contains("'Main'", Fault(() => Wait(Packages.Open("Mian"))));
        Asset("Game/More/Bad.json", "{\n \"bedz\": 1 }");
        Asset("Game/More/Vast.json", "{\n \"beds\": 2e9 }");
        Asset("Game/More/Poor.json", "{}");
        Asset("Game/More/Loose.json", "{\n\"flower\": \"UI/Rise\" }");
        var more = Wait(Packages.Open("More"));
        Wait(Packages.Open("Main"));
        Assert.Matches(@"^Game/More/Bad\.json\(2,.*bedz", Fault(() => more.Load<Garden>("Bad")));
        Assert.Matches(@"^Game/More/Vast\.json\(2,.*beds: 0\.5 to 8 was", Fault(() => more.Load<Garden>("Vast")));
        Assert.Matches(@"^Game/More/Poor\.json.*flower", Fault(() => more.Load<Garden>("Poor")));
        Assert.Matches(@"^Game/More/Loose\.json\(2,.*'UI/Rise'.*'UI/Rose'", Fault(() => more.Load<Garden>("Loose")));
        Assert.Contains("'Garden'", Fault(() => more.Load<Garden>("Gardn")));
        Assert.Contains("Game/More/Garden.json", Fault(() => more.Load<Template>("Garden")));
        Assert.Contains("Component", Fault(() => more.Load<Component>("Garden")));
    }

    [Fact]
    public void TwoAssetsAtOneAddressStopTheStartAndThePacking()
    {
        Asset("Game/Art/Levels/Soft/level_1.txt", "");
        foreach (var action in new Action[] { () => Wait(Packages.Open("Main")), () => PackageWriter.Write(Stage.Settings.Folders.Assets, Home + "/packed", Invert) })
        {
            var message = Assert.Throws<AssetException>(action).Message;
            Assert.Contains("Game/Art/Levels/Soft/level_1.txt", message);
            Assert.Contains("Game/Art/Levels/level_1.json", message);
        }
    }

    [Fact]
    public void ABrokenPackedFileIsReportedAndMayBeOpenedAgainOnceMended()
    {
        Asset("Packages/Main/Main.version", "no version");
        Assert.Contains("Main.version", Assert.Throws<AssetException>(() => Wait(Packages.Open("Main"))).Message);
        Packages.Mode = PackageMode.Loose;
        Assert.True(Wait(Packages.Open("Main")).IsReady);
    }

    [Fact]
    public void TextsComeInTheLanguageThenInEnglishThenAsTheirKey()
    {
        Asset("Game/Art/Languages/en.json", """{ "common/play": "Play", "common/get": "Get" }""");
        Asset("Game/Art/Languages/de-DE.json", """{ "common/play": "Spielen" }""");
        Asset("Game/Art/Languages/fr-FR.json", "{");
        Asset("Game/Art/Languages/ka.json", """{ "common/play": "\u0378" }"""); // No font has this letter.
        Asset("Game/Art/Languages/ar.json", """{ "common/play": "Il'ab" }"""); // Only these letters are on every machine.
        Assert.Equal("common/play", Localization.Translate("common/play"));
        Wait(Packages.Open("Main"));
        int changes = 0;
        Localization.Changed += () => changes++;
        Localization.Language = "de-AT";
        Assert.Equal(("de-DE", "Spielen", "Get", "common/none"),
            (Localization.Language, Localization.Translate("common/play"), Localization.Translate("common/get"), Localization.Translate("common/none")));
        Localization.Language = "fr-FR";
        Assert.Equal("Play", Localization.Translate("common/play"));
        Assert.Single(Logged, line => line.Contains("fr-FR.json(1,"));
        Localization.Language = "ar";
        Assert.True(Localization.IsRightToLeft);
        Localization.Language = "he";
        Assert.Equal(("he", false, "Play"), (Localization.Language, Localization.IsRightToLeft, Localization.Translate("common/play")));
        Localization.Language = "ka";
        Assert.Equal(("en", "Play"), (Localization.Language, Localization.Translate("common/play")));
        Assert.Single(Logged, line => line.Contains("'ka'"));
        Localization.Language = "xx";
        Assert.Equal(("en", false, 76), (Localization.Language, Localization.IsRightToLeft, Localization.Languages.Count));
        Assert.Equal(5, changes);
    }
}
