/*
 * Draws up to four dashes along the path that the target has taken. Each late update adds the
 * target's place to _way, with the distance covered so far, and the dashes are then laid at fixed
 * distances on that path, so they don't slide along with the target. Enabling it again starts a
 * new path.
 */
using System.Numerics;
using Engine;

namespace Pelko.VFX;

/// <summary>Stitches that stay in the cloth where something has passed, and fade behind it.</summary>
public sealed class StitchTrail : Component
{
    const float Stitch = 18, Gap = 14, Behind = 56;
    const int Count = 4;

    /// <summary>What leaves them.</summary>
    public Node target = null!;

    /// <summary>All others are copies of it.</summary>
    public LineRenderer stitch = null!;

    readonly List<LineRenderer> _stitches = [];
    readonly List<(Vector2 Place, float Length)> _way = [];

    protected override void OnWake()
    {
        _stitches.Add(stitch);
        while (_stitches.Count < Count)
            _stitches.Add(stitch.Node.Clone(stitch.Node.Parent!).Get<LineRenderer>()!);
    }

    protected override void OnEnable() => _way.Clear();

    protected override void OnLateUpdate()
    {
        if (!target.Active)
            return;
        var place = Node.PointFromWorld(target.PointToWorld(Vector2.Zero));
        _way.Add((place, _way.Count == 0 ? 0 : _way[^1].Length + Vector2.Distance(_way[^1].Place, place)));
        float end = _way[^1].Length - Behind;
        // After 120 units end is 64 and last is 2, so dashes begin at 64, 32 and 0, and the fourth
        // is hidden. Floor matters while end is negative: a bare cast would turn -0.3 into 0 and
        // show a dash too early.
        int last = (int)MathF.Floor(end / (Stitch + Gap));
        for (int i = 0; i < Count; i++)
        {
            float from = (last - i) * (Stitch + Gap);
            bool isSeen = from >= 0;
            _stitches[i].SetPoints(isSeen ? [At(from), At(Math.Min(from + Stitch, end))] : []);
            _stitches[i].Color = stitch.Color.WithAlpha(1 - (float)i / Count);
        }
    }

    Vector2 At(float length)
    {
        // Taking the first step that reaches the length keeps the divisor below above zero, even
        // where the target stood still and several steps share one length.
        int i = _way.FindIndex(step => step.Length >= length);
        if (i <= 0)
            return _way[0].Place;
        var (from, to) = (_way[i - 1], _way[i]);
        return Vector2.Lerp(from.Place, to.Place, (length - from.Length) / (to.Length - from.Length));
    }
}
