using Engine;
using TQ;

namespace Framework.Tests;

public class BootTests : TestApp
{
    [Fact]
    public void TheFirstStartLeadsToTheRootTemplateAndWritesTheSoundSettings()
    {
        Boot.Start();
        // The packages may be open at once; then the launch is over already.
        bool isLaunching = App.Procedure.GetCurrState() == typeof(ProcedureLauncher);
        List<string> told = [];
        App.Event.AddEvent(Define.Event.ExitLauncherProcedure, () => told.Add("ready"));
        StepUntil(() => Scene.Find("TestRoot") is not null);
        Assert.Equal(typeof(ProcedureGame), App.Procedure.GetCurrState());
        Assert.Equal(isLaunching ? ["ready"] : [], told);
        Assert.Equal(
            "{\"BGM_VOLUME\":1,\"VOICE_VOLUME\":1,\"UI_VOLUME\":1,\"SCENE_VOLUME\":1,\"BGM_MUTE\":0,\"VOICE_MUTE\":0,\"UI_MUTE\":0,\"SCENE_MUTE\":0}",
            Preferences.GetString("STORAGE_ALL_KEYS_KEY"));
        Assert.Equal((1f, 0), (Preferences.GetFloat("_BGM_VOLUME"), Preferences.GetInt("_BGM_MUTE", 7)));
        Assert.Empty(Logged);
    }

    [Theory]
    [InlineData("packages.json", null, "packages.json")]
    [InlineData("packages.json", "{", "packages.json")]
    [InlineData("Packages/Default/Default.version", "not a version", "Default.version")]
    [InlineData("QXGame/Bundles/Root/Root.xml", "<Node", "Root.xml(1)")]
    [InlineData("QXGame/Bundles/Root/Root.xml", null, "Root/Root")]
    [InlineData("Resources/GameSetting.json", null, "GameSetting")]
    [InlineData("Resources/GameSetting.json", "{\"defaultPackageName\": 5}", "GameSetting.json")]
    [InlineData("Resources/GameSetting.json", "{\"defaultPackageName\": \"A\", \"builtinPackageList\": [{\"packageName\": \"A\", \"playMode\": 3}]}", "暂不支持...")]
    public void ABrokenFileIsToldToThePlayerAndTheNextStartWorks(string file, string? content, string cause)
    {
        string path = Path.Combine(Home, "assets", file);
        byte[]? whole = File.Exists(path) ? File.ReadAllBytes(path) : null;
        if (content is null)
            File.Delete(path);
        else
            Asset(file, content);

        Boot.Start();
        StepUntil(() => Scene.FindComponent<MessagePage>() is not null);
        Assert.Contains(Logged, line => line.Contains(cause));
        Assert.Null(Scene.Find("TestRoot"));

        if (whole is null)
            File.Delete(path);
        else
            File.WriteAllBytes(path, whole);
        Restart();
        StartGame();
        Assert.Null(Scene.FindComponent<MessagePage>());
    }

    [Fact]
    public void APauseSavesAndOneGameCanFollowAnother()
    {
        StartGame();
        App.Audio.BGMVolume = 0.5f;
        Stage.Pause(true);
        Assert.Contains("\"_BGM_VOLUME\":0.5", File.ReadAllText(Path.Combine(Home, "player", "preferences.json")));
        var before = App.Instance;
        Restart();
        Assert.Throws<InvalidOperationException>(() => App.Event);
        StartGame();
        Assert.NotSame(before, App.Instance);
        Assert.Equal(0.5f, App.Audio.BGMVolume);
    }

    [Fact]
    public void TheContentAddressThatWasSetWinsInLaterRuns()
    {
        StartGame();
        var setting = GameSettingData.Setting!;
        Assert.Equal("", setting.GetCdnUrl());
        Assert.Null(GameSettingData.GetGatewayUrl());
        setting.cdnUrl = "authored";
        Assert.Equal("authored", setting.GetCdnUrl());
        setting.SetCdnUrl("");
        Restart();
        StartGame();
        GameSettingData.Setting!.cdnUrl = "authored";
        Assert.Equal("", GameSettingData.Setting.GetCdnUrl());
        Assert.Same(GameSettingData.Setting.GetDefaultPackageElement(), GameSettingData.Setting.GetDefaultPackageElement("Default"));
        Assert.Null(GameSettingData.Setting.GetDefaultPackageElement("other"));
        Assert.Contains("不存在该包名 :other", Lines);
    }
}
