using static Levels.Tests.Boards;

namespace Levels.Tests;

public class LevelStateTests
{
    readonly LevelState _state = new(Sample(), lineColorCount: 8, new Random(1));
    readonly List<string> _heard = [];

    public LevelStateTests()
    {
        _state.SegmentRemoved += id => _heard.Add($"removed {id}");
        _state.BlockedChanged += (id, blocked) => _heard.Add($"{id} {blocked}");
        _state.LivesChanged += lives => _heard.Add($"lives {lives}");
    }

    [Fact]
    public void TheSampleLevelPlaysToItsEnd()
    {
        Assert.Equal(new EscapeResult(false, A, new(2, 2)), _state.TellSegmentRemovable(C));
        Assert.Equal((Bump.LosesLife, Bump.Again), (_state.RunInto(C), _state.RunInto(C)));

        _state.RemoveSegmentFromRemaining(A);
        _state.RemoveSegmentFromRemaining(A);
        Assert.Equal(new EscapeResult(false, B, new(3, 2)), _state.TellSegmentRemovable(C));
        Assert.Equal(1 / 3f, _state.GetProgress());

        _state.RemoveSegmentFromRemaining(B);
        Assert.Equal(EscapeResult.Free, _state.TellSegmentRemovable(C));
        Assert.False(_state.IsWon);
        _state.RemoveSegmentFromRemaining(C);

        Assert.True(_state.IsWon);
        Assert.Equal((1f, 3, 2), (_state.GetProgress(), _state.Combo, _state.Lives));
        Assert.Equal(["2001 True", "lives 2", "removed 1002", "removed 2004", "removed 2001", "2001 False"], _heard);
    }

    [Fact]
    public void AFailingListenerLeavesNoInvisibleArrow()
    {
        _state.SetSegmentBlocked(A, true);
        _state.SegmentRemoved += id =>
        {
            Assert.Equal(A, _state.BoardData.GetGridPointValue(2, 2));
            throw new InvalidOperationException();
        };

        Assert.Throws<InvalidOperationException>(() => _state.RemoveSegmentFromRemaining(A));

        Assert.Equal(B, _state.TellSegmentRemovable(C).BlockerId);
        Assert.Empty(_state.BlockedSegments);
    }

    [Fact]
    public void LivesFollowDifficultyOverrideAndRevive()
    {
        var state = new LevelState(Sample(), 8, new Random(1)) { OverrideMaxLives = -1 };
        Assert.Equal(3, state.MaxLives);
        state.LevelConfig.difficulty = LevelDifficulty.SuperHard;
        Assert.Equal(5, state.MaxLives);
        state.OverrideMaxLives = 1;
        state.ResetPlayData();

        var heard = new List<int>();
        state.LivesChanged += heard.Add;
        Assert.Equal((Bump.LosesLevel, Bump.LosesLife), (state.RunInto(A), state.RunInto(B))); // A level is lost once.
        state.DontLoseLives = true;
        state.LostLife();
        state.AddLife();

        Assert.Equal([0, 0, 3], heard);
        Assert.False(state.CanPlay);
    }

    [Fact]
    public void SavedPlayGoesOnWhereItStopped()
    {
        _state.SetPlayData(2, [B, C], [C]);

        Assert.Equal(B, _state.TellSegmentRemovable(C).BlockerId);
        Assert.Equal(LevelMisc.EmptyPt, _state.BoardData.GetGridPointValue(2, 2));
        Assert.True(_state.IsSegmentBlocked(C));
        Assert.True(_state.IsSegSpecial(B, sharpEyeLimit: 2));
        Assert.False(_state.IsSegSpecial(B, sharpEyeLimit: 3));
        Assert.True(LevelMisc.IsRemainingSegmentsValid([B, C], Sample()));
        Assert.False(LevelMisc.IsRemainingSegmentsValid([B, 9999], Sample()));
        Assert.False(LevelMisc.IsRemainingSegmentsValid([], Sample()));
    }

    [Fact]
    public void ArrowsWithoutAColourGetOneOfFive()
    {
        var level = Level(100, 3, [.. Enumerable.Range(0, 100).Select(x => $"{x},0 {x},1")]);
        level.initialSegments[0].colorDisplayIndex = 3;
        level.initialSegments[1].colorDisplayIndex = 9;
        level.initialSegments.Add(new SegmentConfig([new(5, 5)]));

        var state = new LevelState(level, 8, new Random(5));

        int[] random = level.initialSegments.Skip(1).Take(99).Select(segment => segment.colorDisplayIndex).Distinct().ToArray();
        Assert.Equal(3, level.initialSegments[0].colorDisplayIndex);
        Assert.Equal(5, random.Length);
        Assert.All(random, index => Assert.InRange(index, 1, 8));
        Assert.Equal(100, state.RemainingSegments.Count);
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 2)]
    [InlineData(3, 3)]
    [InlineData(4, 4)]
    [InlineData(0, 5)]
    public void APaletteHasNoColourTwice(int usedColorNum, int count)
    {
        var random = new Random(3);
        for (int i = 0; i < 200; i++)
        {
            var palette = LevelPalette.GetRandomColorIndexes(usedColorNum, random);
            Assert.Equal(count, palette.Distinct().Count());
            Assert.All(palette, index => Assert.InRange(index, 0, 7));
            if (usedColorNum is 0 or 2 or 3)
                Assert.True(palette[0] is 0 or 4 or 6);
        }
    }

    [Fact]
    public void TheLauncherCanFixRewardsAndDay()
    {
        static Dictionary<string, string> Extra(string key, string value) => new() { [key] = value };

        Assert.Equal(0, LevelMisc.GetExplicitSettleRewardCoins(Extra("reward_coins", "0")));
        Assert.Equal(-1, LevelMisc.GetExplicitSettleRewardCoins(Extra("reward_coins", "many")));
        Assert.Equal(-1, LevelMisc.GetExplicitSettleRewardCoins(null));
        Assert.Equal(0, LevelMisc.GetSettleRewardRvCoins(Extra("reward_coins_rv", "-1")));
        Assert.Equal(120, LevelMisc.GetSettleRewardRvCoins(Extra("reward_coins_rv", "120")));
        Assert.False(LevelMisc.IsDailySettleAdScene(Extra("settle_ad_scene", "Daily")));
        Assert.True(LevelMisc.TryGetDailyDateKey(Extra("date_key", "20250301"), out int day));
        Assert.Equal(20250301, day);
        Assert.False(LevelMisc.TryGetDailyDateKey(Extra("date_key", "-3"), out day));
        Assert.Equal(-3, day);
    }
}
