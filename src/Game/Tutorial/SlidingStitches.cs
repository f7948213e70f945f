using System.Numerics;
using Engine;

namespace QXGame;

/// <summary>A stitched copy of an arrow that slides out the way the arrow would go, and fades.</summary>
public sealed class SlidingStitches : Component
{
    /// <summary>Lengths in canvas units.</summary>
    const float Dash = 44, Gap = 40, Way = 900;

    /// <summary>Of <see cref="part"/>, until which it is fully seen.</summary>
    const float FadesFrom = 0.4f;

    /// <summary>All others are copies of it.</summary>
    public LineRenderer dash = null!;

    /// <summary>Points up; its origin is the line's first point.</summary>
    public MeshRenderer head = null!;

    /// <summary>How much of its way it has gone, from 0 to 1, where nothing is seen any more.</summary>
    [Optional] public float part;

    readonly List<LineRenderer> _dashes = [];
    readonly List<Vector2> _piece = [];
    Vector2[] _line = [];

    public float Part
    {
        get => part;
        set
        {
            part = value;
            Show();
        }
    }

    /// <param name="line">The arrow's points, head first, in the node's own space; empty for none.</param>
    public void Reset(Vector2[] line)
    {
        _line = line;
        head.Color = dash.Color = ThemeManager.Instance.GetHintColor();
        Part = 0;
    }

    void Show()
    {
        int count = _line.Length < 2 || part is <= 0 or >= 1 ? 0 : (int)MathF.Ceiling(Length() / (Dash + Gap));
        float moved = part * Way, alpha = Math.Min((1 - part) / (1 - FadesFrom), 1);
        while (_dashes.Count < count)
            _dashes.Add(_dashes.Count == 0 ? dash : dash.Node.Clone(Node).Get<LineRenderer>()!);
        for (int i = 0; i < _dashes.Count; i++)
        {
            _dashes[i].Color = head.Color.WithAlpha(alpha);
            float from = i * (Dash + Gap) - moved;
            Cut(i < count ? from : 0, i < count ? Math.Min(from + Dash, Length() - moved) : 0);
            _dashes[i].SetPoints(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_piece));
        }
        head.Node.Active = count > 0;
        if (count == 0)
            return;
        var (tip, behind) = (PointAt(-moved), PointAt(-moved + 1));
        head.Color = head.Color.WithAlpha(alpha);
        head.Node.LocalPosition = new Vector3(tip, 0);
        head.Node.LocalAngle = float.RadiansToDegrees(MathF.Atan2(behind.X - tip.X, tip.Y - behind.Y));
    }

    float Length()
    {
        float length = 0;
        for (int i = 1; i < _line.Length; i++)
            length += Vector2.Distance(_line[i - 1], _line[i]);
        return length;
    }

    /// <summary>The line's points between two distances behind the arrow's head; before it they are negative.</summary>
    void Cut(float from, float to)
    {
        _piece.Clear();
        if (to <= from)
            return;
        _piece.Add(PointAt(from));
        float at = 0;
        for (int i = 1; i < _line.Length; i++)
        {
            if (at > from && at < to)
                _piece.Add(_line[i - 1]);
            at += Vector2.Distance(_line[i - 1], _line[i]);
        }
        _piece.Add(PointAt(to));
    }

    Vector2 PointAt(float distance)
    {
        int i = 1;
        for (float step; i < _line.Length - 1 && distance > (step = Vector2.Distance(_line[i - 1], _line[i])); i++)
            distance -= step;
        return _line[i - 1] + Vector2.Normalize(_line[i] - _line[i - 1]) * distance;
    }
}
