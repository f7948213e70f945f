using System.Drawing;
using System.Numerics;

namespace Engine;

/// <summary>A figure of keyed parts: the groups of an SVG drawing, each with a pivot, and named animations of them.</summary>
public sealed class SkeletonData
{
    public IReadOnlyList<string> Animations => throw new NotImplementedException();

    /// <summary>Seconds that one run lasts; 0 for an unknown name.</summary>
    public float LengthOf(string animation) => throw new NotImplementedException();
}

/// <summary>Plays a skeleton's animations on one track, in the world or on a canvas.</summary>
public sealed class Skeleton : Renderer
{
    [Optional] public SkeletonData? data;

    /// <summary>Height and width in units that the drawing's box takes.</summary>
    public Vector2 size = new(3, 3);

    /// <summary>Changes the figure and stops what played.</summary>
    public SkeletonData? Data { get => data; set => throw new NotImplementedException(); }

    public string Current => throw new NotImplementedException();

    public override RectangleF Bounds => throw new NotImplementedException();

    /// <summary>Begins an animation now and forgets what was queued.</summary>
    /// <param name="completed">Runs at the end of each run.</param>
    public void Play(string animation, bool loop, Action? completed = null) => throw new NotImplementedException();

    /// <summary>Begins an animation after the present ones.</summary>
    /// <param name="delay">Seconds from the begin of the one before; 0 waits for its end.</param>
    public void Queue(string animation, bool loop, float delay = 0, Action? completed = null) => throw new NotImplementedException();

    protected internal override void Draw(in DrawState state) => throw new NotImplementedException();
}
