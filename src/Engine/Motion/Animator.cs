namespace Engine;

/// <summary>One value that an animation changes: keys of time and value on a field of a node or component.</summary>
/// <remarks>
/// Fields: "scale", "scale.x", "angle", "position", "position.x", "active", "alpha", "color", "fill", or any authored number
/// or colour of a component by its name.
/// </remarks>
public sealed class Track
{
    /// <summary>A node or component; the animator's own node when left out.</summary>
    [Optional] public object? target;
    public string field = null!;

    /// <summary>"0 0.96, 0.35 1": seconds and value; two numbers for a vector; a colour as #RRGGBB.</summary>
    public string keys = null!;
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
public sealed class Animator : Component
{
    public List<State> states = [];

    /// <summary>Begins nothing by itself.</summary>
    public bool waits;

    public string Current => throw new NotImplementedException();

    /// <summary>Whether the present state has not reached its end; always true for a looping one.</summary>
    public bool IsPlaying => throw new NotImplementedException();

    /// <summary>Begins a state at its first frame, also when it plays already; its first values are set at once.</summary>
    /// <returns>False when there is no such state.</returns>
    public bool Play(string state) => throw new NotImplementedException();

    /// <summary>Seconds that a state lasts; 0 when there is none of that name.</summary>
    public float LengthOf(string state) => throw new NotImplementedException();
}
