namespace Engine;

/// <summary>One value that an animation changes: keys of time and value on a field of a node or component.</summary>
/// <remarks>
/// Fields of a node: "scale", "scale.x", "scale.y", "angle", "position", "position.x", "position.y" (anchored on a canvas),
/// "active", "alpha" (of its canvas group, else of its graphic), "color", "fill". Fields of a component: any number, vector or
/// colour by its name.
/// </remarks>
public sealed class Track
{
    /// <summary>A node or component; the animator's own node when left out.</summary>
    [Optional] public object? target;
    public string field = null!;

    public KeyLine keys = null!;

    /// <summary>From each key to the next. What is switched rather than moved ("active") changes at its keys.</summary>
    public Ease ease;
}

/// <summary>A named animation. Keys count from its begin.</summary>
public sealed class State
{
    public string name = null!;

    /// <summary>Seconds.</summary>
    public float length;
    public bool loop;

    /// <summary>What plays after it, unless something else was asked for.</summary>
    [Optional] public string next = "";
    public List<Track> tracks = [];
}

/// <summary>Plays the states that its template describes. The first one begins by itself whenever the node becomes active.</summary>
public sealed class Animator : Component, IMover
{
    /// <summary>Pictures a second of a looping state. It may go on for long by itself, and each draws the whole window.</summary>
    const int LoopRate = 30;

    public List<State> states = [];

    /// <summary>Begins nothing by itself.</summary>
    public bool waits;
    readonly Dictionary<State, Action<float>[]> _movers = [];
    State? _state;
    float _time;

    public string Current => _state?.name ?? "";

    /// <summary>Whether loops move on in this frame.</summary>
    internal static bool IsLoopFrame => Clock.Frame % Math.Max(Host.FrameRate / LoopRate, 1) == 0;

    /// <summary>Whether the present state has not reached its end; always true for a looping one.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Begins a state at its first frame, also when it plays already; its first values are set at once.</summary>
    /// <returns>False when there is no such state.</returns>
    public bool Play(string state)
    {
        if (Find(state) is not { } found)
            return false;
        Begin(found, 0);
        return true;
    }

    protected internal override void OnEnable()
    {
        Node.stage.Tweens.Add(this);
        if (!waits && states.Count > 0)
            Begin(states[0], 0);
    }

    protected internal override void OnDisable()
    {
        Node.stage.Tweens.Remove(this);
        IsPlaying = false;
    }

    void IMover.Advance(float seconds)
    {
        if (!IsPlaying || _state is not { } playing)
            return;
        _time += seconds;
        if (playing.loop)
        {
            if (playing.length > 0)
                _time %= playing.length;
            if (IsLoopFrame)
                Show(playing, _time);
            return;
        }
        bool ends = _time >= playing.length;
        Show(playing, ends ? playing.length : _time);
        if (!ends || _state != playing)
            return;
        IsPlaying = false;
        if (Find(playing.next) is { } following)
            Begin(following, _time - playing.length);
    }

    void Begin(State next, float at)
    {
        _state = next;
        _time = at;
        IsPlaying = true;
        Show(next, at);
    }

    void Show(State shown, float at)
    {
        if (!_movers.TryGetValue(shown, out var moves))
            _movers[shown] = moves = [.. shown.tracks.Select(track => TrackMover.Of(track, Node, $"{Node}, state {shown.name}"))];
        foreach (var move in moves)
            move(at);
    }

    State? Find(string name)
    {
        foreach (var known in states)
        {
            if (known.name == name)
                return known;
        }
        return null;
    }
}
