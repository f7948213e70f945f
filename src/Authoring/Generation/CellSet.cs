using System.Collections;
using Levels;

namespace Authoring;

/// <summary>Free cells in the order they were added, so that the k-th cell is the same on every run.</summary>
public sealed class CellSet : IEnumerable<GridPoint>
{
    const int Gone = -1;

    readonly List<GridPoint> _order = [];
    readonly Dictionary<GridPoint, int> _places = [];

    public CellSet(IEnumerable<GridPoint> cells)
    {
        foreach (var cell in cells)
            Add(cell);
    }

    public int Count => _places.Count;

    public bool Contains(GridPoint cell) => _places.ContainsKey(cell);

    /// <summary>A cell that comes back comes last.</summary>
    public void Add(GridPoint cell)
    {
        if (_places.TryAdd(cell, _order.Count))
            _order.Add(cell);
    }

    public void Remove(GridPoint cell)
    {
        if (_places.Remove(cell, out int place))
            _order[place] = new GridPoint(Gone, Gone);
    }

    /// <summary>How many of the four neighbours are in the set.</summary>
    public int CountNeighbors(GridPoint cell)
    {
        int count = 0;
        foreach (var step in LevelMisc.Neighbors4)
            count += Contains(cell + step) ? 1 : 0;
        return count;
    }

    public IEnumerator<GridPoint> GetEnumerator()
    {
        foreach (var cell in _order)
        {
            if (cell.x != Gone)
                yield return cell;
        }
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
