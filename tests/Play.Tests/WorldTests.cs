using System.Numerics;
using Engine;
using Levels;
using QXGame;
using TQ;

namespace Play.Tests;

/// <summary>The level world's answers to whoever asks it for levels.</summary>
public sealed class WorldTests : IDisposable
{
    const int Tag = 7;

    readonly Player _player = new();
    readonly List<string> _told = [];

    public WorldTests()
    {
        _player.WaitForBoard();
        // Nobody but the test decides what is played now.
        GameEvent.LeaveGameplay.Raise();
        GameEvent.LevelStarted.Add(started => Tell($"started continue={started.IsContinue} enter={started.PlayEnterAnim}"));
        GameEvent.LevelReadyToPlay.Add(() => Tell("ready"));
        GameEvent.LevelRuntimeFailed.Add(tag => Tell($"failed {tag}"));
        GameEvent.LevelDeliveryAssetUnavailable.Add(tag => Tell($"unavailable {tag}"));
    }

    static LevelWorld World => LevelWorld.Instance;

    static LevelContext Context => LevelContext.Instance!;

    public void Dispose() => _player.Dispose();

    public static TheoryData<string, Level, PlayData?, string[]> Requests => new()
    {
        { "afresh", new Level(3), null, ["started continue=False enter=False switching", "ready"] },
        { "from memory", new Level(Small()), null, ["started continue=False enter=False switching", "ready"] },
        { "saved play", new Level(Small()), Saved(2, 2001), ["started continue=True enter=False switching", "ready"] },
        { "unknown arrow saved", new Level(Small()), Saved(2, 5005), ["started continue=False enter=True switching", "ready"] },
        { "no arrow saved", new Level(Small()), Saved(2), ["started continue=False enter=True switching", "ready"] },
        { "no life saved", new Level(Small()), Saved(0, 2001), ["started continue=False enter=True switching", "ready"] },
        { "faulty level", new Level(new LevelConfig { levelId = 1 }), null, ["failed 7"] },
        { "missing file", new Level("no_such_level"), null, ["unavailable 7"] },
        { "unknown number", new Level(99_999), null, ["unavailable 7"] },
    };

    [Fact]
    public void RequestWithoutOptionsIsRefusedAndTheWorldGoesOn()
    {
        Assert.Throws<ArgumentNullException>(() => World.PlayLevel(new Level(3), null, null!));
        World.DestroyWorld();
        _player.Until(static () => !World.IsLevelSwitching, "the world is torn down");
    }

    [Theory]
    [MemberData(nameof(Requests), DisableDiscoveryEnumeration = true)]
    public void EveryRequestGetsOneAnswer(string what, Level level, PlayData? saved, string[] expected)
    {
        if (expected is not [.., "ready"])
            _player.Expect(level.GetAssetAddress());
        Ask(level, saved);
        Ask(new Level(5), null);
        Assert.Equal(expected, Answers(what));
        int remaining = saved is not null && expected[0].Contains("=True enter") ? saved.RemainingSegments.Count : -1;
        if (remaining > 0)
            Assert.Equal((saved!.Lives, remaining), (Context.Lives, World.LevelSegments.Segments.Count));

        _told.Clear();
        Ask(new Level(2), null);
        Assert.Equal("ready", Answers("after it").Last());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void FailingListenerFreezesTheLevelAndNotTheGame(bool atStart)
    {
        static void Fail() => throw new InvalidOperationException("on purpose");
        _player.Expect("on purpose");
        if (atStart)
            GameEvent.LevelStarted.Add(static _ => Fail(), this);
        else
            GameEvent.LevelReadyToPlay.Add(Fail, this);
        Ask(new Level(3), null);
        Assert.Equal("failed 7", Answers("a level that fails").Last());
        Assert.False(Context.CanPlay || World.LevelCamera.Enabled);

        App.Event.RemoveEventTarget(this);
        _told.Clear();
        Ask(new Level(3), null);
        Assert.Equal("ready", Answers("after it").Last());
    }

    [Fact]
    public void FailingListenersDoNotSwallowAWin()
    {
        Ask(new Level(3), null);
        Answers("a level");
        _player.Expect("on purpose");
        foreach (var heard in new[] { GameEvent.LevelFinished, GameEvent.LevelSegmentSuccessEscapeStarted, GameEvent.LevelSegmentRemove })
            heard.Add(static _ => throw new InvalidOperationException("on purpose"));
        GameEvent.SetCameraAbleToMove.Add(static _ => throw new InvalidOperationException("on purpose"));
        _player.Expect("no such sound");
        GlobalSettings.Instance.AudioSetting.levelEndingAudioPath = "no such sound";
        Assert.Equal(3, _player.WinLevel().LeftLives);
    }

    [Fact]
    public void CameraComesBackWhenNoArrowIsInSight()
    {
        var level = Small(40);
        level.initialSegments = [Arrow((12, 16), (12, 19)), Arrow((39, 39), (38, 39))];
        Ask(new Level(level), null);
        Answers("a large level");
        GameEvent.InGameUiVisible.Raise(true);
        int tracked = 0;
        GameEvent.CameraAutoTrack.Add(() => tracked++);
        _player.Wheel(15);
        _player.Wait(2.9);
        Assert.Equal(0, tracked);
        _player.Wait(3);
        Assert.Equal(1, tracked);
        Assert.Equal(Context.Framing.MinGridScaler, World.LevelCamera.CurrentGridScale, 0.01f);

        // Nor does it leave an arrow that a hint has just found.
        _player.Wheel(15);
        _player.Wait(2);
        World.PlayRemovableHint();
        _player.Wait(4);
        Assert.Equal(1, tracked);
    }

    [Fact]
    public void LargeBoardIsShownWholeAndThenFromNear()
    {
        RemoteConfigsManager.Instance.GetConfig<PerformanceConfig>().level_enter_animation_type = 2;
        World.PlayLevel(new Level(Small(60)), null, new PlayOptions { PlayEnter = true });
        _player.Until(static () => World.LevelCamera.HasAnimation, "the entry begins");
        _player.Wait(0.9);
        Assert.Equal(Context.Framing.MinGridScaler, World.LevelCamera.CurrentGridScale, 0.01f);
        Answers("a large level");
        Assert.Equal("ready", _told[^1]);
        Assert.Equal(GlobalSettings.Instance.OperationSetting.BestGridScaler, World.LevelCamera.CurrentGridScale, 0.01f);
        var view = World.LevelCamera.GetSafeViewRect();
        var middle = new Vector2(view.X + view.Width / 2, view.Y + view.Height / 2);
        Assert.Equal(0, Vector2.Distance(Context.Framing.EnterAnimFocusPos, middle), 0.001f);
    }

    [Fact]
    public void HintsPointAtOneFreeArrowAfterTheOther()
    {
        Ask(new Level(60), null);
        World.PlayRemovableHint();
        Answers("a level");
        Assert.DoesNotContain(World.LevelSegments.Segments.Values, static arrow => arrow.IsHinted);

        int free = Context.RemainingSegments.Count(Context.IsSegmentRemovable);
        for (int hints = 1; hints <= free + 1; hints++)
        {
            GameEvent.LevelPlayHint.Raise();
            _player.Wait(0.6);
            var hinted = World.LevelSegments.Segments.Values.Where(static arrow => arrow.IsHinted).ToArray();
            Assert.Equal(Math.Min(hints, free), hinted.Length);
            Assert.All(hinted, static arrow => Assert.True(Context.IsSegmentRemovable(arrow.Id) && arrow.IsOnSight()));
        }
    }

    [Fact]
    public void HintWaitsForAnArrowThatIsStillOnItsWay()
    {
        Ask(new Level(Small()), null);
        Answers("a level");
        var running = World.GetSegmentById(2001)!;
        GameEvent.SegmenClick.Raise(running.Id);
        GameEvent.SegmenClick.Raise(1002);
        World.PlayRemovableHint();
        Assert.False(running.IsHinted);
        _player.Until(() => running.State == SegmentState.Idle, "the arrow is back", 2);
        _player.Step();
        Assert.True(running.IsHinted);
    }

    [Fact]
    public void HintLeavesWithItsArrow()
    {
        Ask(new Level(60), null);
        Answers("a level");
        foreach (double wait in new[] { 0.2, 0.8 })
        {
            World.PlayRemovableHint();
            _player.Wait(wait);
            Assert.Equal(wait > 0.5, World.LevelSegments.GhostSegment.Node.Active);
            GameEvent.SegmenClick.Raise(World.LevelSegments.Segments.Values.First(static arrow => arrow.IsHinted).Id);
            _player.Wait(0.7);
            Assert.False(World.LevelSegments.GhostSegment.Node.Active);
        }
    }

    [Fact]
    public void WonLevelLeavesAPictureOfItselfAsItWas()
    {
        RemoteConfigsManager.Instance.GetConfig<PerformanceConfig>().show_level_thumbnail = true;
        Ask(new Level(Small()), null);
        Answers("a level");
        GameEvent.LevelCheatRemove.Raise(0);
        _player.Until(static () => World.LevelTex is not null, "there is a picture");
        var picture = World.LevelTex!;
        int cell = picture.Width / 7;
        Assert.Equal((1024, 1024), (picture.Width, picture.Height));
        Assert.Equal((1, 0), (picture[3 * cell, 4 * cell].A, picture[5 * cell, 4 * cell].A));
        Ask(new Level(2), null);
        _player.Until(static () => World.LevelTex is null, "the picture has gone with the next level");
    }

    [Fact]
    public void LatePictureDoesNotCoverWhatWasChosenAfterIt()
    {
        var file = Path.Combine(_player.Folder, "picture.png");
        _player.SavePicture(file);
        World.LevelBackground.ApplyTextureFromPath(file);
        World.LevelBackground.ApplyColor(Color.White);
        _player.Wait(0.5);
        Assert.Null(Player.Find("board/picture"));
        World.LevelBackground.ApplyTextureFromPath(file);
        _player.See("board/picture");
    }

    void Tell(string what) => _told.Add(World.IsLevelSwitching ? $"{what} switching" : what);

    static void Ask(Level level, PlayData? saved) =>
        World.PlayLevel(level, saved, new PlayOptions { LevelTag = Tag, IsContinue = saved is not null });

    List<string> Answers(string what)
    {
        _player.Until(() => _told.Count > 0 && !World.IsLevelSwitching, $"there is an answer: {what}");
        _player.Wait(0.1);
        return _told;
    }

    static PlayData Saved(int lives, params int[] remaining) => new() { Lives = lives, RemainingSegments = [.. remaining] };

    static LevelConfig Small(int side = 6) => new()
    {
        levelId = 1,
        gridWidth = side,
        gridHeight = side,
        initialSegments = [Arrow((2, 1), (2, 4)), Arrow((1, 2), (0, 2))],
    };

    static SegmentConfig Arrow((int X, int Y) head, (int X, int Y) tail) =>
        new([new GridPoint(head.X, head.Y), new GridPoint(tail.X, tail.Y)]) { colorDisplayIndex = 1 };
}
