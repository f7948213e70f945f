using System.Drawing;
using System.Numerics;

namespace Engine;

/// <summary>A short burst or a stream of small sprites that fly, turn, shrink and fade.</summary>
public sealed class Particles : Renderer
{
    public Sprite sprite = null!;

    /// <summary>How many leave at once when the node becomes active.</summary>
    public int burst = 12;

    /// <summary>How many leave each second after that.</summary>
    public float rate;
    public float seconds = 1;
    public float speed = 100;

    /// <summary>Width of the cone in degrees around <see cref="direction"/>.</summary>
    public float spread = 360;
    public float direction = 90;
    public Vector2 gravity;
    public Vector2 particleSize = new(10, 10);

    public override RectangleF Bounds => throw new NotImplementedException();

    protected internal override void Draw(in DrawState state) => throw new NotImplementedException();
}
