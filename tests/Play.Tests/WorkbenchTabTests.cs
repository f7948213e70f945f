using System.Numerics;
using Engine;
using QXGame;
using TQ;

namespace Play.Tests;

/// <summary>What testers do with the workbench's pages.</summary>
public class WorkbenchTabTests
{
    public static TheoryData<QxDebugTab> Tabs => [.. Enum.GetValues<QxDebugTab>().Where(static tab => tab is > QxDebugTab.None and < QxDebugTab.Count)];

    static DailyChallengeProfile Days => GameProfile.Instance.DailyChallengeProfile;

    [Theory, MemberData(nameof(Tabs))]
    public void EveryOptionCanBeUsedDuringALevelAndPlayGoesOn(QxDebugTab tab)
    {
        using var player = new Player();
        Open(player, tab);
        var options = Player.Find("list/content")!.GetAll<ConsoleRow>().Select(static row => row.Option.Name);
        string[] ends = [nameof(SystemDebug.ForceNativeCrash), nameof(SystemDebug.ClearAllProfiles)];
        foreach (string option in options.Except(ends).ToArray())
        {
            QxDebug.ShowPanel();
            Use(player, $"content/{option}");
            player.Wait(0.5);
            PlayOn(player);
        }
        QxDebug.HidePanel();
        int arrow = BoardPlay.FindArrow(free: true);
        player.TapArrow(arrow);
        Assert.DoesNotContain(arrow, LevelContext.Instance!.RemainingSegments);
    }

    [Fact]
    public void ALevelCanBeChosenAndAllButWon()
    {
        using var player = new Player();
        Open(player, QxDebugTab.Level);
        player.Write("LevelViewIndex/field", "7");
        player.Tap("SwitchLevel");
        player.WaitForBoard();
        player.Tap("Workbench/entry");
        player.Tap("GetCurrentLevel");
        Assert.Equal("level_7", Player.Find("LevelAssetName/field")!.Get<TextField>()!.Value);
        player.Tap("LevelCheatRemoveLeftOne");
        player.Until(static () => LevelContext.Instance!.RemainingSegments.Count == 1, "one arrow is left", 30);
        player.Wait(1);
        player.WinLevel();
    }

    [Fact]
    public void ALevelChosenWhileAResultIsOpenStays()
    {
        using var player = new Player();
        player.WaitForBoard();
        player.ClearBoard();
        player.See("LevelSuccessEffectPopup");
        MainLineDirector.Instance.PlayLevelByIndex(3);
        player.Until(static () => App.UI.GetUI<LevelSuccessEffectPopup>() is null, "the result has closed");
        player.Wait(2);
        Assert.Equal(3, LevelContext.Instance!.LevelIndex);
    }

    [Fact]
    public void HelpersGoAndComeAtOnce()
    {
        using var player = new Player();
        Open(player, QxDebugTab.Misc, 7);
        var row = Player.Find("content/SimpleUI")!.Get<ConsoleRow>()!;
        row.Option.Write(true);
        Assert.Null(Player.Find("btn_hash"));
        row.Option.Write(false);
        Assert.NotNull(Player.Find("btn_hash"));
    }

    [Fact]
    public void WhatIsNoDayChangesNothing()
    {
        using var player = new Player("--screen 1080x2600", now: new DateTime(2026, 1, 1, 12, 0, 0));
        Open(player, QxDebugTab.DailyChallenge);
        player.Tap("PrevDay");
        Assert.Equal("20251231", Player.Find("DailyDateKey/field")!.Get<TextField>()!.Value);
        player.Write("DailyDateKey/field", "20260230");
        player.Tap("SetDayCleared");
        Assert.Contains("20260230", Player.Read("SetDayCleared/label"));
        Assert.Empty(Days.Dates);
        player.Tap("NextDay");
        Assert.Equal("20260102", Player.Find("DailyDateKey/field")!.Get<TextField>()!.Value);
    }

    [Fact]
    public void AMonthCanBeWonButForItsLastDay()
    {
        using var player = new Player();
        player.WaitForBoard();
        var tab = new DailyChallengeDebug { DailyDateKey = 20240215 };
        tab.FillMonthExceptSelectedDay();
        Assert.Equal(28, Days.Dates.Count(Days.IsDayCleared));
        Assert.False(DailyChallengeDirector.Instance.IsMonthTrophyEarned(202402));
        tab.SetDayCleared();
        Assert.True(DailyChallengeDirector.Instance.IsMonthTrophyEarned(202402));
    }

    [Fact]
    public void DatesAndCoinsAreTakenAsWrittenOrNotAtAll()
    {
        using var player = new Player();
        player.WaitForBoard();
        var user = GameProfile.Instance.UserProfile;
        var tab = new SystemDebug { FirstLoginTime = "20260102", AddCoin = 300 };
        tab.ApplyFirstLoginTime();
        tab.ApplyAddCoin();
        (tab.FirstLoginTime, tab.AddCoin) = ("2026-01-03", -1000);
        Assert.Throws<RefusalException>(tab.ApplyFirstLoginTime);
        Assert.Throws<RefusalException>(tab.ApplyAddCoin);
        tab.LoadFirstLoginTime();
        Assert.Equal((1767312000, "20260102", 300), (user.FirstLoginTime, tab.FirstLoginTime, user.Coins));
    }

    [Fact]
    public void ClearedProgressStaysAway()
    {
        using var player = new Player();
        Open(player, QxDebugTab.System, 12);
        GameProfile.Instance.UserProfile.AddCoins(300);
        Use(player, "content/ClearAllProfiles");
        player.WaitForBoard();
        QxDebug.HidePanel();
        player.TapArrow(BoardPlay.FindArrow(free: true));
        Assert.NotEqual(0, LevelContext.Instance!.GetProgress());
        player.Kill();
        player.WaitForBoard();
        Assert.Equal((0, 0), (LevelContext.Instance!.LevelIndex, GameProfile.Instance.UserProfile.Coins));
    }

    [Fact]
    public void ClearedDaysStayAwayThoughOneIsPlayed()
    {
        using var player = new Player();
        player.WaitForBoard();
        var tab = new DailyChallengeDebug();
        tab.EnterDailyChallenge();
        player.Until(static () => Days.Dates.Count > 0, "the day has begun");
        player.WaitForBoard();
        int arrow = BoardPlay.FindArrow(free: true);
        tab.ClearAllProgress();
        GameEvent.SegmenClick.Raise(arrow);
        Assert.Empty(Days.Dates);
    }

    static void Open(Player player, QxDebugTab tab, int level = 3)
    {
        player.GoToLevel(level);
        QxDebug.ShowPanel();
        player.Tap($"tabs/{tab}");
        player.Step();
    }

    /// <summary>Changes a value and changes it back, or sets something off.</summary>
    static void Use(Player player, string path)
    {
        var row = Player.Find(path)!;
        Player.Find("safe_area/list")!.Get<ScrollView>()!.Offset += new Vector2(0, Screen.Height / 2 - Player.PlaceOf(row).Y);
        switch (row.Get<ConsoleRow>())
        {
            case ActionRow:
                player.Tap(path);
                break;
            case SwitchRow:
                player.Tap($"{path}/switch");
                player.Tap($"{path}/switch");
                break;
            case NumberRow:
                player.Tap($"{path}/more");
                player.Tap($"{path}/less");
                break;
            case FieldRow field:
                player.Write($"{path}/field", field is ColorRow ? "F80" : "1");
                break;
        }
    }

    /// <summary>Leaves whatever an option has opened, for a level of the main line.</summary>
    static void PlayOn(Player player)
    {
        QxDebug.HidePanel();
        if (Player.Find("btn_close") is not null)
            player.Tap("btn_close");
        if (App.UI.GetTopUI() is not (InGameView or TutorialView) || !MainLineDirector.Instance.IsRunning)
        {
            player.Until(() =>
            {
                player.Press(Key.Escape);
                player.Wait(0.5);
                return App.UI.GetTopUI() is MainPageView;
            }, "the home page is there again");
            player.Tap("btn_play");
        }
        player.WaitForBoard();
    }
}
