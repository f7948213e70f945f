using SkiaSharp;

namespace Engine;

/// <summary>Where carets can stand in a set text. Places are seen from the rectangle's top left, y down.</summary>
sealed class TextPlaces
{
    readonly string _text;

    /// <summary>The edges at which a reader enters and leaves each character.</summary>
    readonly float[] _enter, _leave;

    public TextPlaces(TextLines lines)
    {
        Lines = lines;
        _text = lines.Text.Text;
        _enter = new float[_text.Length];
        _leave = new float[_text.Length];
        for (int row = 0; row < lines.Rows.Count; row++)
            Measure(row);
    }

    public TextLines Lines { get; }

    /// <summary>Around all letters, also those that stick out of the rectangle.</summary>
    public SKRect Area => Lines.Rows.Select((row, index) => GetArea(index, row.Left, row.Left + row.Line.Width)).Aggregate(SKRect.Union);

    /// <summary>An upright line beside the character before, where the next one of its script will appear.</summary>
    public SKRect GetCaret(int index)
    {
        int row = FindRow(index);
        float x = GetX(row, index);
        // Blanks at the end of a wrapped line may lie beyond the rectangle.
        if (Lines.Style.Wraps && Lines.Style.Box.X > 0)
            x = Math.Clamp(x, 0, Lines.Style.Box.X);
        return GetArea(row, x, x);
    }

    /// <summary>The place for the caret that is nearest to a point.</summary>
    public int Find(SKPoint at)
    {
        int row = 0;
        while (row < Lines.Rows.Count - 1 && at.Y > GetArea(row, 0, 0).Bottom)
            row++;
        return Find(row, at.X);
    }

    /// <summary>The place above (-1) or below (1) another; before the first and after the last line it is the text's end there.</summary>
    public int GetBeside(int index, int rows)
    {
        int row = FindRow(index), to = row + rows;
        if (to < 0)
            return 0;
        return to < Lines.Rows.Count ? Find(to, GetX(row, index)) : _text.Length;
    }

    /// <summary>The first and the last place in the line of another.</summary>
    public (int Start, int End) GetLine(int index)
    {
        int row = FindRow(index);
        return (Lines.Rows[row].Line.Start, GetEnd(row));
    }

    /// <summary>What lies below some characters; where the direction or the line changes, another part begins.</summary>
    public IEnumerable<SKRect> GetParts(int start, int end)
    {
        for (int i = start; i < end;)
        {
            int row = FindRow(i), first = i++;
            while (i < end && i < GetNext(row) && MathF.Abs(_enter[i] - _leave[i - 1]) < 0.01f)
                i++;
            yield return GetArea(row, MathF.Min(_enter[first], _leave[i - 1]), MathF.Max(_enter[first], _leave[i - 1]));
        }
    }

    void Measure(int row)
    {
        var (line, left, _) = Lines.Rows[row];
        int next = GetNext(row);
        float pen = 0;
        foreach (var run in Lines.Text.GetRuns(line with { End = next }))
            pen = Measure(run, Math.Max(run.Start, line.Start), Math.Min(run.End, next), pen);
        // Blanks at the end don't count in the line's width. In right-to-left lines they lie on its left.
        float begin = float.PositiveInfinity;
        for (int i = line.Start; i < line.End; i++)
            begin = MathF.Min(begin, MathF.Min(_enter[i], _leave[i]));
        for (int i = line.Start; i < next; i++)
        {
            _enter[i] += left - (line.End > line.Start ? begin : 0);
            _leave[i] += left - (line.End > line.Start ? begin : 0);
        }
    }

    /// <returns>The right end of the run's part.</returns>
    float Measure(ShapedText.Run run, int start, int end, float pen)
    {
        float width = 0;
        for (int i = start; i < end; i++)
            width += GetAdvance(i);
        bool runsLeft = run.Level % 2 == 1;
        float at = runsLeft ? pen + width : pen;
        for (int i = start, next; i < end;)
        {
            // Characters that melted into one glyph share its width.
            for (next = i + 1; next < end && GetAdvance(next) == 0;)
                next++;
            for (float step = GetAdvance(i) / (next - i) * (runsLeft ? -1 : 1); i < next; i++)
            {
                _enter[i] = at;
                _leave[i] = at += step;
            }
        }
        return pen + width;
    }

    int Find(int row, float x)
    {
        int found = Lines.Rows[row].Line.Start;
        for (int i = found, end = GetEnd(row); i < end;)
        {
            i = TextSteps.Next(_text, i);
            if (MathF.Abs(GetX(row, i) - x) < MathF.Abs(GetX(row, found) - x))
                found = i;
        }
        return found;
    }

    float GetX(int row, int index)
    {
        var (line, left, _) = Lines.Rows[row];
        if (index > line.Start)
            return _leave[index - 1];
        return index < GetNext(row) ? _enter[index] : left;
    }

    SKRect GetArea(int row, float left, float right)
    {
        float pen = Lines.Rows[row].Base;
        return new SKRect(left, pen - Fonts.Ascent * Lines.Size, right, pen + Fonts.Descent * Lines.Size);
    }

    int FindRow(int index)
    {
        int row = Lines.Rows.Count - 1;
        while (row > 0 && Lines.Rows[row].Line.Start > index)
            row--;
        return row;
    }

    /// <summary>Where the next line begins.</summary>
    int GetNext(int row) => row + 1 < Lines.Rows.Count ? Lines.Rows[row + 1].Line.Start : _text.Length;

    /// <summary>The last place of a line; where the text was only wrapped, the place after it belongs to the next line.</summary>
    int GetEnd(int row)
    {
        int next = GetNext(row);
        if (row + 1 == Lines.Rows.Count)
            return next;
        return _text[next - 1] == '\n' ? next - 1 : Math.Min(Lines.Rows[row].Line.End, TextSteps.Previous(_text, next));
    }

    float GetAdvance(int index) => Lines.Text.GetAdvance(index, Lines.Size, Lines.Style.LetterSpacing);
}
