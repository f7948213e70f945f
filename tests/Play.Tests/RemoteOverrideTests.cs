using QXGame;

namespace Play.Tests;

/// <summary>What testers put in the place of the server's values.</summary>
public class RemoteOverrideTests
{
    [Fact]
    public void AnOverrideLastsUntilTheServerSaysOtherwise()
    {
        using var player = new Player();
        player.GoToLevel(3);
        var tab = new RemoteConfigsDebug();
        int hints = tab.MainGameHintStartLevel;
        (tab.MainGameHintStartLevel, tab.ThemeModeDefaultTheme) = (-5, "light");
        tab.ResetAdsConfig();
        tab.ResetThemeModeConfig();
        Assert.Equal((-5, "light"), (tab.MainGameHintStartLevel, tab.ThemeModeDefaultTheme));
        tab.ResetMainGameConfig();
        Assert.Equal(hints, tab.MainGameHintStartLevel);

        tab.MainGameHintStartLevel = 99;
        tab.FetchAllRemoteConfigs();
        player.Until(() => tab.MainGameHintStartLevel == hints, "the server has been asked");
    }

    [Fact]
    public void WhatTheInterfaceShowsFollowsAtOnce()
    {
        using var player = new Player();
        player.GoToLevel(3);
        Assert.Null(Player.Find("sld_level_progress"));
        ConsoleOption.Of(new RemoteConfigsDebug()).Single(static option => option.Name == "ShowLevelProgress").Write(true);
        Assert.NotNull(Player.Find("sld_level_progress"));
    }
}
