using Engine;
using Levels;
using TQ;

namespace QXGame;

/// <summary>The arrows on the board, the pool they come from, and their answers to touches.</summary>
public sealed class LevelSegments : Component
{
    const double CheatPause = 0.1;

    /// <summary>The arrow that all others are copies of.</summary>
    public ArrowSegment segmentTemplate = null!;

    /// <summary>Inactive, so that nothing in it shows.</summary>
    public Node poolRoot = null!;
    public Node segmentRoot = null!;
    public GhostSegment ghostSegment = null!;

    readonly Stack<ArrowSegment> _pool = [];
    readonly List<ArrowSegment> _screenShot = [];
    Action? _enterDone;
    int _segmentEnterCount;
    int _pressedSeg = -1;

    /// <summary>Grows with every build and release, so that a build that was overtaken notices.</summary>
    int _build;

    /// <summary>By id, in the order in which they were built.</summary>
    public Dictionary<int, ArrowSegment> Segments { get; } = [];

    public GhostSegment GhostSegment => ghostSegment;

    static bool CanPlay => LevelContext.Instance is { CanPlay: true };

    /// <summary>Makes arrows ahead of play.</summary>
    /// <param name="perFrame">After so many arrows one frame passes.</param>
    public async Task WarmupLineAsync(int count, int perFrame)
    {
        for (int i = 1; i <= count; i++)
        {
            _pool.Push(Make(poolRoot));
            if (i % perFrame == 0)
                await Clock.NextFrame();
        }
    }

    /// <summary>Builds all arrows that remain in the present level, and answers touches from now on.</summary>
    /// <param name="perFrame">After so many arrows one frame passes.</param>
    public async Task InitializeAsync(int perFrame)
    {
        _pressedSeg = -1;
        GameEvent.SegmenClick.Add(OnSegmentClick, this);
        GameEvent.LevelSegmentLongPress.Add(OnSegmentLongPress, this);
        GameEvent.LevelSegmentCancelLongPress.Add(OnSegmentCancelLongPress, this);
        GameEvent.LevelSegmentFinishLongPress.Add(OnSegmentFinishLongPress, this);
        GameEvent.LevelCheatRemove.Add(OnRemoveSegmentByCheating, this);

        segmentRoot.Active = false;
        int build = ++_build;
        var context = LevelContext.Instance!;
        foreach (int id in context.RemainingSegments.ToArray())
        {
            Segments.Add(id, Spawn(context.GetSegmentConfig(id)!));
            if (Segments.Count % perFrame == 0)
                await Clock.NextFrame();
            if (build != _build)
                return;
        }
    }

    /// <summary>Shows all arrows.</summary>
    /// <param name="enterDone">Runs once, when every arrow has entered; never without arrows.</param>
    public void Display(bool playEnter, Action? enterDone)
    {
        segmentRoot.Active = true;
        _enterDone = enterDone;
        _segmentEnterCount = 0;
        foreach (var segment in Segments.Values.ToArray())
            segment.Display(playEnter);
    }

    /// <summary>One more arrow has entered.</summary>
    public void AddSegmentPlayEnterCount()
    {
        if (++_segmentEnterCount != Segments.Count)
            return;
        var done = _enterDone;
        _enterDone = null;
        done?.Invoke();
    }

    /// <summary>Returns everything to the pool and answers no touch any more.</summary>
    public async Task ReleaseAsync(int perFrame)
    {
        _build++;
        _enterDone = null;
        _pressedSeg = -1;
        App.Event.RemoveEventTarget(this);
        ghostSegment.Stop();
        segmentRoot.Active = false;
        var segments = Segments.Values.ToArray();
        Segments.Clear();
        for (int i = 1; i <= segments.Length; i++)
        {
            Recycle(segments[i - 1]);
            if (i % perFrame == 0)
                await Clock.NextFrame();
        }
    }

    public void RemoveSegment(int id)
    {
        if (Segments.Remove(id, out var segment))
            Recycle(segment);
    }

    /// <summary>Takes colours and materials of the present theme.</summary>
    public void RefreshSegmentsView()
    {
        foreach (var (id, segment) in Segments)
            segment.RefreshView(id == _pressedSeg);
    }

    /// <summary>Takes the present settings for the lines of arrows at rest.</summary>
    public void Reshape()
    {
        foreach (var segment in Segments.Values)
            segment.Reshape();
    }

    /// <summary>Takes the present palette where no other look covers it.</summary>
    public void RefreshPalette()
    {
        foreach (var (id, segment) in Segments)
            segment.RefreshPalette(id == _pressedSeg);
    }

    /// <summary>Builds the level's arrows once more as they were at first, for the camera that takes its picture.</summary>
    public async Task RecreateSegmentsForScreenShot(int perFrame)
    {
        foreach (var config in LevelContext.Instance!.LevelConfig.initialSegments.Where(static config => config.IsValid()))
        {
            var segment = Spawn(config);
            segment.Node.SetLayer(LevelLayers.ScreenShot);
            segment.Display(false);
            _screenShot.Add(segment);
            if (_screenShot.Count % perFrame == 0)
                await Clock.NextFrame();
        }
    }

    public void ClearSegmentsForScreenShot()
    {
        foreach (var segment in _screenShot)
        {
            segment.Node.SetLayer(RenderLayers.Default);
            Recycle(segment);
        }
        _screenShot.Clear();
    }

    public string GetDebugInfo() => string.Join('\n', Segments.Keys.Select(id => $"SegId:{id}").Prepend("Existed Segments:"));

    ArrowSegment Make(Node parent) => segmentTemplate.Node.Clone(parent).Get<ArrowSegment>()!;

    ArrowSegment Spawn(SegmentConfig config)
    {
        if (_pool.TryPop(out var segment))
            segment.Node.SetParent(segmentRoot);
        else
            segment = Make(segmentRoot);
        segment.Init(this, config);
        return segment;
    }

    void Recycle(ArrowSegment segment)
    {
        segment.Clear();
        segment.Node.SetParent(poolRoot);
        _pool.Push(segment);
    }

    void OnSegmentClick(int id)
    {
        if (CanPlay && Segments.TryGetValue(id, out var segment))
            segment.TryEscape();
    }

    void OnSegmentLongPress(int id)
    {
        if (!CanPlay || !Segments.TryGetValue(id, out var segment))
            return;
        _pressedSeg = id;
        segment.BePressed();
        LevelWorld.Instance.ShowHintLine(id, true);
        GameEvent.SegmentBePressed.Raise();
        VibrationKit.Medium();
    }

    void OnSegmentCancelLongPress()
    {
        if (LetGo() is { } segment)
            segment.RefreshColorAndWidth();
    }

    void OnSegmentFinishLongPress()
    {
        if (LetGo() is not { } segment)
            return;
        if (CanPlay && segment.State == SegmentState.Idle)
            segment.TryEscape();
        else
            segment.RefreshColorAndWidth();
    }

    /// <summary>The arrow that was held, or null when it has left or none was.</summary>
    ArrowSegment? LetGo()
    {
        int id = _pressedSeg;
        _pressedSeg = -1;
        if (!Segments.TryGetValue(id, out var segment))
            return null;
        LevelWorld.Instance.ShowHintLine(id, false);
        return segment;
    }

    void OnRemoveSegmentByCheating(int left)
    {
        if (CanPlay)
            RemoveSegmentsByCheatingAsync(left).Forget();
    }

    async Task RemoveSegmentsByCheatingAsync(int left)
    {
        var context = LevelContext.Instance;
        var segments = Segments.Values.ToList();
        while (segments.Count > left && context == LevelContext.Instance)
        {
            var free = segments.Find(segment => segment.State == SegmentState.Idle && context!.IsSegmentRemovable(segment.Id));
            if (free is null)
                return;
            free.TryEscape();
            segments.Remove(free);
            await Clock.Wait(CheatPause);
        }
    }
}
