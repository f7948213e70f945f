using System.Drawing;
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A short burst or a stream of small sprites that fly, turn, shrink and fade. Begins whenever its node becomes active.</summary>
public sealed class Particles : Renderer, IMover
{
    public Sprite sprite = null!;

    /// <summary>How many leave at once when the node becomes active.</summary>
    public int burst = 12;

    /// <summary>How many leave each second after that.</summary>
    public float rate;

    /// <summary>How long each one lives.</summary>
    public float seconds = 1;

    /// <summary>Units a second at the start; each one gets between half and all of it.</summary>
    public float speed = 100;

    /// <summary>Width of the cone in degrees around <see cref="direction"/>.</summary>
    public float spread = 360;
    public float direction = 90;

    /// <summary>Change of speed in units a second, each second.</summary>
    public Vector2 gravity;
    public Vector2 particleSize = new(10, 10);
    readonly List<Particle> _flying = [];
    float _owed;

    record struct Particle(Vector2 Place, Vector2 Speed, float Angle, float Spin, float Age);

    /// <summary>As far as any of them can fly.</summary>
    public override RectangleF Bounds
    {
        get
        {
            float reach = speed * seconds + gravity.Length() * seconds * seconds / 2 + particleSize.Length();
            return new RectangleF(-reach, -reach, 2 * reach, 2 * reach);
        }
    }

    protected internal override void OnEnable()
    {
        _flying.Clear();
        _owed = 0;
        for (int i = 0; i < burst; i++)
            Launch();
        Node.stage.Tweens.Add(this);
    }

    protected internal override void OnDisable() => Node.stage.Tweens.Remove(this);

    protected internal override void Draw(in DrawState state)
    {
        var shade = Shade;
        foreach (var particle in _flying)
        {
            float left = 1 - particle.Age / seconds;
            var half = particleSize * MathF.Sqrt(left) / 2;
            state.Canvas.Save();
            state.Canvas.Translate(particle.Place.X, particle.Place.Y);
            state.Canvas.RotateDegrees(particle.Angle);
            state.Canvas.Scale(1, -1);
            sprite.Draw(state.Canvas, new SKRect(-half.X, -half.Y, half.X, half.Y), shade with { A = shade.A * MathF.Min(2 * left, 1) }, state.PixelsPerUnit);
            state.Canvas.Restore();
        }
    }

    void IMover.Advance(float elapsed)
    {
        _owed += rate * elapsed;
        for (; _owed >= 1; _owed--)
            Launch();
        if (_flying.Count == 0)
            return;
        for (int i = _flying.Count - 1; i >= 0; i--)
        {
            var particle = _flying[i];
            particle.Age += elapsed;
            particle.Speed += gravity * elapsed;
            particle.Place += particle.Speed * elapsed;
            particle.Angle += particle.Spin * elapsed;
            if (particle.Age < seconds)
                _flying[i] = particle;
            else
                _flying.RemoveAt(i);
        }
        Changed();
    }

    void Launch()
    {
        float angle = (direction + (Random.Shared.NextSingle() - 0.5f) * spread) * MathF.PI / 180;
        var (sin, cos) = MathF.SinCos(angle);
        var start = new Vector2(cos, sin) * speed * (0.5f + Random.Shared.NextSingle() / 2);
        _flying.Add(new Particle(Vector2.Zero, start, Random.Shared.NextSingle() * 360, (Random.Shared.NextSingle() - 0.5f) * 360, 0));
    }
}
