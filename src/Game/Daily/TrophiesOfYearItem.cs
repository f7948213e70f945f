using Engine;

namespace QXGame;

/// <summary>A year's trophies. Only past years bear their number.</summary>
public sealed class TrophiesOfYearItem : Component
{
    [At("title")] Rect _title = null!;
    [At("title/txt_year")] Text _txtYear = null!;
    [At("trophies")] GridLayout _trophies = null!;
    [At("trophies/trophy")] TrophyItem _trophyTemplate = null!;
    readonly List<TrophyItem> _items = [];

    public float Measure(int count, bool hasTitle)
    {
        int rows = (count + _trophies.columns - 1) / _trophies.columns;
        return (hasTitle ? _title.Height : 0) + rows * (_trophies.cell.Y + _trophies.spacing.Y);
    }

    /// <param name="months">As yyyymm, in their order on the page.</param>
    public void Show(int[] months, bool hasTitle)
    {
        _title.Node.Active = hasTitle;
        _txtYear.Value = (months[0] / 100).ToString();
        while (_items.Count < months.Length)
            _items.Add(_items.Count == 0 ? _trophyTemplate : _trophyTemplate.Node.Clone().Get<TrophyItem>()!);
        for (int i = 0; i < _items.Count; i++)
        {
            _items[i].Node.Active = i < months.Length;
            if (i < months.Length)
                _items[i].Show(months[i]);
        }
    }
}
