using System.Numerics;
using System.Runtime.InteropServices;
using Levels;

namespace QXGame;

/// <summary>The cells that an arrow's tail passes on its way out, each with the distance at which it is uncovered.</summary>
public sealed class TailTrail
{
    readonly List<int> _cells = [];
    readonly List<float> _distances = [];
    readonly int _ownCount;

    public TailTrail(SegmentConfig segment, LevelContext context)
    {
        var own = segment.GetOccupyGridPoints();
        for (int i = own.Count - 1; i >= 0; i--)
            Add(own[i], context.Plane);
        _ownCount = own.Count;

        var step = LevelMisc.GetDirectionPoint(segment.Direction);
        for (var cell = segment.points[0] + step; context.BoardData.IsInBounds(cell); cell += step)
            Add(cell, context.Plane);
    }

    /// <summary>The cells, by index on the board, that the tail uncovers between two distances.</summary>
    public ReadOnlySpan<int> GetUncovered(float from, float to) => Slice(CountPassed(from), CountPassed(to));

    /// <summary>The arrow's own cells that its tail covers again on the way home.</summary>
    public ReadOnlySpan<int> GetCovered(float from, float to) => Slice(CountPassed(to), Math.Min(CountPassed(from), _ownCount));

    ReadOnlySpan<int> Slice(int first, int end) => end > first ? CollectionsMarshal.AsSpan(_cells)[first..end] : [];

    /// <summary>A cell counts as passed once the tail has gone farther than up to it.</summary>
    int CountPassed(float distance)
    {
        int found = _distances.BinarySearch(distance);
        return found < 0 ? ~found : found;
    }

    void Add(GridPoint cell, BoardPlane plane)
    {
        float distance = 0;
        if (_cells.Count > 0)
        {
            var last = GridPoint.GetGridPoint(_cells[^1]);
            distance = _distances[^1] + Vector2.Distance(plane.GetPointPosition(last), plane.GetPointPosition(cell));
        }
        _cells.Add(cell.GetGridIdx());
        _distances.Add(distance);
    }
}
