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

    /// <summary>The arrow's line, and before it the way that it takes.</summary>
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
        _line = line is [var tip, var next, ..] ? [tip + Vector2.Normalize(tip - next) * Way, .. line] : [];
        head.Color = dash.Color = ThemeManager.Instance.GetHintColor();
        Part = 0;
    }

    void Show()
    {
        bool isSeen = _line.Length > 0 && part is > 0 and < 1;
        float end = Polyline.Length(_line) - part * Way, begin = (1 - part) * Way;
        int count = isSeen ? (int)MathF.Ceiling((end - begin) / (Dash + Gap)) : 0;
        var color = head.Color.WithAlpha(Math.Min((1 - part) / (1 - FadesFrom), 1));
        while (_dashes.Count < count)
            _dashes.Add(_dashes.Count == 0 ? dash : dash.Node.Clone(Node).Get<LineRenderer>()!);
        for (int i = 0; i < _dashes.Count; i++)
        {
            float from = begin + i * (Dash + Gap);
            Polyline.Cut(_line, from, i < count ? Math.Min(from + Dash, end) : 0, _piece);
            _dashes[i].Color = color;
            _dashes[i].SetPoints(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_piece));
        }
        head.Node.Active = isSeen;
        if (!isSeen)
            return;
        Polyline.Cut(_line, begin, begin + 1, _piece);
        head.Color = color;
        Polyline.PutHead(head.Node, _piece[0], _piece[1]);
    }
}
