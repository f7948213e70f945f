using System.Numerics;

namespace Engine;

/// <summary>Where the items of a list lie, for one count, one size of the view and one set of lengths.</summary>
/// <remarks>Offsets are those of the <see cref="ScrollView"/>: 0 at the begin, where the padding is in sight too.</remarks>
sealed class ListLines
{
    readonly ListView _list;
    readonly int _along;
    readonly float _usualLength;

    /// <summary>The offset that brings each line to the view's begin, and after the last that of one more line.</summary>
    readonly float[] _offsets;

    /// <param name="along">The axis of scrolling: 0 sideways, 1 down.</param>
    public ListLines(ListView list, int along, Vector2 view)
    {
        (_list, _along, View) = (list, along, view);
        _usualLength = GetUsualLength(list.template.Rect!);
        _offsets = new float[(list.Count + list.columns - 1) / list.columns + 1];
        for (int i = 0; i < list.Count; i++)
        {
            int line = i / list.columns;
            _offsets[line + 1] = MathF.Max(_offsets[line + 1], _offsets[line] + GetLength(i) + list.spacing);
        }
    }

    public Vector2 View { get; }

    /// <summary>Of all lines with the padding.</summary>
    public float Length => _list.padding.X + MathF.Max(_offsets[^1] - _list.spacing, 0) + _list.padding.Y;

    int Count => _offsets.Length - 1;

    /// <summary>The offset that brings an item to the view's begin; items that don't exist count as the next one to come.</summary>
    public float GetOffset(int index) => _offsets[Math.Clamp(index / _list.columns, 0, Count)];

    /// <summary>The items in sight at an offset, and perhaps the next line.</summary>
    public (int From, int To) GetSight(float offset)
    {
        float begin = offset - _list.padding.X;
        return (Find(begin) * _list.columns, Math.Min((Find(begin + View[_along]) + 1) * _list.columns, _list.Count));
    }

    /// <summary>The first item of the line whose offset is nearest.</summary>
    /// <param name="most">The largest offset that the view allows.</param>
    public int FindNearest(float offset, float most)
    {
        offset = Math.Clamp(offset, 0, most);
        int line = Find(offset);
        bool isNextNearer = line + 1 < Count && MathF.Min(_offsets[line + 1], most) - offset < offset - _offsets[line];
        return (isNextNearer ? line + 1 : line) * _list.columns;
    }

    /// <param name="like">The template's rectangle.</param>
    public void Place(Rect rect, Rect like, int index)
    {
        int across = 1 - _along, column = index % _list.columns;
        if (_along == 0)
            column = _list.columns - 1 - column;
        // Lists begin at the left, where anchors are 0, or at the top, where they are 1.
        rect.AnchorMin = new Vector2(_along).WithElement(across, (column + like.AnchorMin[across]) / _list.columns);
        rect.AnchorMax = new Vector2(_along).WithElement(across, (column + like.AnchorMax[across]) / _list.columns);
        float length = GetLength(index), begin = _list.padding.X + GetOffset(index);
        rect.SizeDelta = like.size.WithElement(_along, length);
        rect.AnchoredPosition = like.position.WithElement(_along, _along == 0 ? begin + length * rect.pivot.X : length * rect.pivot.Y - length - begin);
    }

    float GetLength(int index) => _list.Length?.Invoke(index) ?? _usualLength;

    /// <summary>At least a unit, since all items of no length would be in sight at once.</summary>
    float GetUsualLength(Rect like)
    {
        float part = like.AnchorMax[_along] - like.AnchorMin[_along];
        return MathF.Max(part == 0 ? like.GetExtent(_along) : part * View[_along] + like.size[_along], 1);
    }

    /// <summary>The last line that begins there or before, or else the first.</summary>
    int Find(float offset)
    {
        int found = Array.BinarySearch(_offsets, offset);
        return Math.Clamp(found < 0 ? ~found - 1 : found, 0, Math.Max(Count - 1, 0));
    }
}
