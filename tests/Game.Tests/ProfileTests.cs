using Levels;
using Pelko;
using QXGame;

namespace Game.Tests;

public sealed class ProfileTests : IDisposable
{
    readonly BareGame _game = new();

    static GameProfile Profile => GameProfile.Instance;

    static MainLineProfile MainLine => Profile.MainLineProfile;

    static void StartLevel(int index, int id, bool goesOn = false) => GameEvent.LevelStarted.Raise(
        new QxEventLevelStartedParam(index, new Level(id), 3, 3, 0, [1, 2, 1003], goesOn, false, !goesOn));

    void Begin()
    {
        Profile.Init();
        MainLine.Subscribe();
    }

    void Restart()
    {
        _game.Restart();
        Begin();
    }

    [Fact]
    public void EachStepOfPlayOutlivesTheGame()
    {
        Begin();
        StartLevel(4, 55);
        Restart();
        Assert.Equal(4, MainLine.GetCurrentLevelIndex(out bool newLevel));
        Assert.False(newLevel);
        Assert.False(MainLine.HasProgress);

        GameEvent.SegmenClick.Raise(2);
        GameEvent.LevelSegmentRemove.Raise(2);
        GameEvent.UpdateInGameLivesCount.Raise(2);
        GameEvent.LevelUpdateBlockedSegments.Raise(1003, true);
        Restart();
        Assert.True(MainLine.HasProgress);
        Assert.True(MainLine.IsLastStarted(new Level(55)));
        Assert.Equal([1, 1003], MainLine.RemainingSegments);
        Assert.Equal([1003], MainLine.BlockedSegments);
        Assert.Equal(2, MainLine.Lives);

        StartLevel(4, 55, goesOn: true);
        Assert.True(MainLine.IsResumeInProgress);
        Assert.Equal([1, 1003], MainLine.RemainingSegments);

        GameEvent.LevelFinished.Raise(4);
        Restart();
        Assert.Equal(5, MainLine.GetCurrentLevelIndex(out newLevel));
        Assert.True(newLevel);
        Assert.Equal(5, MainLine.BestLevel);
    }

    [Fact]
    public void ALostLevelBeginsAnewUnlessNewLivesWereGiven()
    {
        Begin();
        StartLevel(0, 1);
        GameEvent.SegmenClick.Raise(1);
        GameEvent.LevelFailed.Raise();
        Restart();
        Assert.Equal(0, MainLine.GetCurrentLevelIndex(out bool newLevel));
        Assert.True(newLevel);

        GameEvent.LevelContinuePlay.Raise();
        Restart();
        MainLine.GetCurrentLevelIndex(out newLevel);
        Assert.False(newLevel);
        Assert.True(MainLine.HasProgress);
    }

    [Fact]
    public void CoinsAreStoredAndNeverSpentTwice()
    {
        Begin();
        int changes = 0;
        GameEvent.CoinChanged.Add(() => changes++);
        Assert.True(Profile.UserProfile.AddCoins(30));
        Assert.True(Profile.UserProfile.SpendCoins(20));
        Assert.False(Profile.UserProfile.SpendCoins(20));
        Assert.False(Profile.UserProfile.SpendCoins(-5));
        Assert.False(Profile.UserProfile.AddCoins(0));
        Assert.Equal(2, changes);
        Restart();
        Assert.Equal(10, Profile.UserProfile.Coins);
    }

    /// <summary>What players have on their disks: these keys and texts can't change.</summary>
    [Fact]
    public void StoredProgressIsReadAndStaysAsItIs()
    {
        var rows = new Dictionary<string, string>
        {
            ["first_login_time"] = "1798176370",
            ["coins"] = "3000000000",
            ["hint_count"] = "4",
            ["level_index"] = "1",
            ["level_id"] = "0",
            ["level_state"] = "1",
            ["level_lives"] = "2",
            ["remaining_segments"] = "[2,1003,-4]",
            ["blocked_segments"] = "[1003]",
            ["inserted_loop_level"] = "[1,2]",
            ["used_loop_level"] = "n1,n2",
            ["current_loop_level"] = "n1",
            ["level_has_progress"] = "1",
            ["finished_tutorials"] = "[7,3]",
            ["rated_count"] = "1",
            ["rate_off"] = "1",
            ["last_rating_time"] = "1798176371",
        };
        foreach (var (key, text) in rows)
            BareGame.Store(key, text);
        Restart();
        Assert.Equal("{U:{FLT:1798176370};L:{LIdx:1;LId:0;S:1;L:2;RS:[2,1003,-4];BS:[1003];ILL:[1,2];CLL:n1};T:{FT:[7,3]}}", Profile.ToString());
        Assert.Equal((3_000_000_000, 4), (Profile.UserProfile.Coins, Profile.UserProfile.HintCount));
        Assert.Equal(("n1,n2", true), (MainLine.UsedLoopLevels, MainLine.HasProgress));
        var rating = Profile.RatingProfile;
        Assert.Equal((1, true, 1798176371), (rating.RatedCount, rating.RateOff, rating.LastRatingTime));

        SdkStorage.Flush();
        AppProperty.Instance.ResetPendingSyncCount();
        Progress[] all = [Profile.UserProfile, MainLine, Profile.TutorialProfile, Profile.AnalyticsProfile, rating];
        Assert.All(all, static progress => progress.Save());
        SdkStorage.Flush();
        Assert.True(AppProperty.Instance.GetPendingSyncCount() == 0, "Something was written that had not changed. A new [Saved] value needs a row above.");
        Assert.Equal(rows, rows.Keys.ToDictionary(static key => key, BareGame.Stored));
    }

    [Fact]
    public void ClearedProgressBeginsAnewWithTheNextLaunch()
    {
        Begin();
        StartLevel(4, 55);
        GameEvent.LevelFinished.Raise(4);
        Profile.UserProfile.AddCoins(30);
        Profile.TutorialProfile.OnTutorialFinished(7);
        Profile.RatingProfile.ShowedRating(true);
        Profile.Clear();
        Assert.Equal((0, 0, 5), (Profile.UserProfile.Coins, Profile.AnalyticsProfile.TotalClearCount, MainLine.BestLevel));

        Restart();
        Assert.EndsWith(";L:{LIdx:0;LId:0;S:0;L:3;RS:[];BS:[];ILL:[];CLL:};T:{FT:[]}}", Profile.ToString());
        Assert.Equal((0, false, 0), (Profile.RatingProfile.RatedCount, Profile.RatingProfile.RateOff, Profile.RatingProfile.LastRatingTime));
    }

    /// <summary>Players who won levels before wins were counted begin with those.</summary>
    [Fact]
    public void CountsOfPlayOutliveTheGame()
    {
        BareGame.Store(DataPropertyKeys.LevelIndex, "12");
        BareGame.Store(DataPropertyKeys.LevelState, "2");
        Begin();
        var counts = Profile.AnalyticsProfile;
        Assert.Equal((13, -1), (counts.TotalClearCount, counts.LevelDuration));
        Assert.Equal(14, counts.BumpTotalClearCount());
        counts.UpdateData(12, 40, 1, 2, 3);
        counts.UpdateLevelPlayCount(2, 1);
        Assert.Equal(0, counts.GetLevelPlayCount(5));
        Assert.Equal("[0,0,1]", BareGame.Stored(DataPropertyKeys.AnalyticsLevelPlayCount));

        Restart();
        counts = Profile.AnalyticsProfile;
        Assert.Equal((14, 12, 40, 1, 2, 3),
            (counts.TotalClearCount, counts.LevelIndex, counts.LevelDuration, counts.LevelRevive, counts.LevelHint, counts.LevelHashLines));
        Assert.Equal(1, counts.GetLevelPlayCount(2));
    }

    [Theory]
    [InlineData("7", MainLineState.Finished)]
    [InlineData("-3", MainLineState.Idle)]
    [InlineData("x", MainLineState.Idle)]
    public void DamagedValuesGiveASoundState(string stored, MainLineState state)
    {
        BareGame.Store(DataPropertyKeys.LevelState, stored);
        BareGame.Store(DataPropertyKeys.Coins, "4.2");
        BareGame.Store(DataPropertyKeys.RemainingSegments, "[1,");
        Profile.Init();
        Assert.Equal(state, MainLine.State);
        Assert.Equal(0, Profile.UserProfile.Coins);
        Assert.Empty(MainLine.RemainingSegments);

        BareGame.Store(DataPropertyKeys.Coins, "-5");
        Profile.Init();
        Assert.True(Profile.UserProfile.AddCoins(30));
        Assert.Equal(30, Profile.UserProfile.Coins);
    }

    [Fact]
    public void OnlyChangedValuesAreWritten()
    {
        var (store, number, list) = (PelkoProperty.Instance, PropertyKey.General("number"), PropertyKey.General("list"));
        Assert.True(store.SetIntIfChanged(number, 0));
        Assert.False(store.SetIntIfChanged(number, 0));
        Assert.True(store.SetIntListPropertyIfChanged(list, []));
        Assert.False(store.SetIntListPropertyIfChanged(list, []));
    }

    public void Dispose() => _game.Dispose();
}
