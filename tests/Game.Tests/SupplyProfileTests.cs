using Levels;
using Pelko;
using QXGame;

namespace Game.Tests;

public sealed class SupplyProfileTests : IDisposable
{
    readonly SupplyGame _game = new();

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

    [Theory]
    [InlineData("7", MainLineState.Finished)]
    [InlineData("-3", MainLineState.Idle)]
    [InlineData("x", MainLineState.Idle)]
    public void DamagedValuesGiveASoundState(string stored, MainLineState state)
    {
        PelkoProperty.Instance.SetString(DataPropertyKeys.LevelState, stored);
        PelkoProperty.Instance.SetString(DataPropertyKeys.Coins, "4.2");
        PelkoProperty.Instance.SetString(DataPropertyKeys.RemainingSegments, "[1,");
        Profile.Init();
        Assert.Equal(state, MainLine.State);
        Assert.Equal(0, Profile.UserProfile.Coins);
        Assert.Empty(MainLine.RemainingSegments);

        PelkoProperty.Instance.SetString(DataPropertyKeys.Coins, "-5");
        Profile.Init();
        Assert.True(Profile.UserProfile.AddCoins(30));
        Assert.Equal(30, Profile.UserProfile.Coins);
    }

    [Fact]
    public void OnlyChangedValuesAreWritten()
    {
        var store = PelkoProperty.Instance;
        Assert.True(store.SetIntIfChanged(DataPropertyKeys.LevelId, 0));
        Assert.False(store.SetIntIfChanged(DataPropertyKeys.LevelId, 0));
        Assert.True(store.SetIntListPropertyIfChanged(DataPropertyKeys.BlockedSegments, []));
        Assert.False(store.SetIntListPropertyIfChanged(DataPropertyKeys.BlockedSegments, []));
    }

    public void Dispose() => _game.Dispose();
}
