using System.Text;

namespace Engine;

/// <summary>The glyphs of a text at font size 1, before it is broken into lines.</summary>
sealed class ShapedText
{
    static readonly HarfBuzzSharp.Feature[] _apart = [new(new HarfBuzzSharp.Tag('l', 'i', 'g', 'a'), 0), new(new HarfBuzzSharp.Tag('c', 'l', 'i', 'g'), 0)];

    readonly string _text;
    readonly TextWeight _weight;
    readonly Font? _font;
    readonly float[] _advances;

    /// <param name="spaced">Letters stand apart, so none may melt into one glyph.</param>
    /// <param name="font">Writes the letters that it has in place of the game's own.</param>
    public ShapedText(string text, TextWeight weight, bool spaced, Font? font = null)
    {
        (_text, _weight, _font) = (text, weight, font);
        _advances = new float[text.Length];
        var levels = Bidi.GetLevels(text);
        for (int start = 0; start < text.Length;)
        {
            int end = FindRunEnd(start, levels, out var face);
            if (text[start] != '\n')
                Runs.Add(new Run(face, levels[start], start, end, Shape(face, levels[start], start, end, spaced)));
            start = end;
        }
    }

    /// <summary>A glyph on its way: its character's place in the text, and where it is drawn beside the pen.</summary>
    public readonly record struct Glyph(ushort Id, int Index, float Advance, float X, float Y);

    /// <summary>Characters of one face and direction; the glyphs lie as they are seen, from the left.</summary>
    public sealed record Run(Font Face, byte Level, int Start, int End, Glyph[] Glyphs);

    /// <summary>From <paramref name="Start"/> up to but without <paramref name="End"/>; blanks at the end don't count.</summary>
    public readonly record struct Line(int Start, int End, float Width);

    public string Text => _text;

    public List<Run> Runs { get; } = [];

    /// <summary>Breaks the text where it must, or where it no longer fits.</summary>
    /// <param name="width">Infinite for no limit.</param>
    /// <param name="torn">Whether a word had to be broken inside.</param>
    public List<Line> Break(float size, float spacing, float width, out bool torn)
    {
        List<Line> lines = [];
        torn = false;
        int start = 0, chance = 0;
        float pen = 0;
        for (int i = 0; i < _text.Length; i++)
        {
            if (_text[i] == '\n')
            {
                lines.Add(MakeLine(start, i, size, spacing));
                start = chance = i + 1;
                pen = 0;
                continue;
            }
            float advance = GetAdvance(i, size, spacing);
            if (pen + advance - spacing > width && advance > 0 && i > start && !LineBreaks.IsBlank(_text[i]))
            {
                torn |= chance <= start;
                int end = chance > start ? chance : i;
                lines.Add(MakeLine(start, end, size, spacing));
                start = chance = end;
                i = end - 1;
                pen = 0;
                continue;
            }
            pen += advance;
            if (LineBreaks.IsAfter(_text, i))
                chance = i + 1;
        }
        lines.Add(MakeLine(start, _text.Length, size, spacing));
        return lines;
    }

    /// <summary>The runs that a line touches, from left to right.</summary>
    public List<Run> GetRuns(Line line)
    {
        var runs = Runs.FindAll(run => run.Start < line.End && run.End > line.Start);
        for (int level = runs.Count == 0 ? 0 : runs.Max(run => run.Level); level > 0; level--)
        {
            for (int i = 0; i < runs.Count; i++)
            {
                int first = i;
                while (i < runs.Count && runs[i].Level >= level)
                    i++;
                runs.Reverse(first, i - first);
            }
        }
        return runs;
    }

    /// <summary>How far a character moves the pen; 0 when it is part of the one before.</summary>
    public float GetAdvance(int index, float size, float spacing) => _advances[index] > 0 ? _advances[index] * size + spacing : 0;

    /// <summary>Whether the paragraph around a place is read from right to left. Nothing in it has level 0 then.</summary>
    public bool RunsLeft(int index)
    {
        int start = index == 0 ? 0 : _text.LastIndexOf('\n', index - 1) + 1;
        int end = _text.IndexOf('\n', index) is >= 0 and var next ? next : _text.Length;
        var runs = Runs.FindAll(run => run.Start >= start && run.End <= end);
        return runs.Exists(run => run.Level == 1) && !runs.Exists(run => run.Level == 0);
    }

    Line MakeLine(int start, int end, float size, float spacing)
    {
        while (end > start && LineBreaks.IsBlank(_text[end - 1]))
            end--;
        float width = 0;
        for (int i = start; i < end; i++)
            width += GetAdvance(i, size, spacing);
        return new Line(start, end, width > 0 ? width - spacing : 0);
    }

    int FindRunEnd(int start, byte[] levels, out Font face)
    {
        face = GetFont(RuneAt(start).Value);
        int end = start + RuneAt(start).Utf16SequenceLength;
        if (_text[start] == '\n')
            return end;
        while (end < _text.Length && _text[end] != '\n' && levels[end] == levels[start])
        {
            var rune = RuneAt(end);
            if (!(Follows(rune) && face.Has(rune.Value)) && GetFont(rune.Value) != face)
                break;
            end += rune.Utf16SequenceLength;
        }
        return end;
    }

    Font GetFont(int codepoint) => _font?.Has(codepoint) == true ? _font : Fonts.Get(_weight, codepoint);

    /// <summary>Blanks and marks stay in the face of the letter before them.</summary>
    static bool Follows(Rune rune) => Rune.IsWhiteSpace(rune) || Rune.GetUnicodeCategory(rune)
        is System.Globalization.UnicodeCategory.NonSpacingMark or System.Globalization.UnicodeCategory.Format;

    Rune RuneAt(int index) => Rune.TryGetRuneAt(_text, index, out var rune) ? rune : Rune.ReplacementChar;

    Glyph[] Shape(Font face, byte level, int start, int end, bool spaced)
    {
        using var buffer = new HarfBuzzSharp.Buffer();
        buffer.AddUtf16(_text, start, end - start);
        buffer.GuessSegmentProperties();
        buffer.Direction = level % 2 == 0 ? HarfBuzzSharp.Direction.LeftToRight : HarfBuzzSharp.Direction.RightToLeft;
        face.Shaper.Shape(buffer, spaced ? _apart : []);
        var infos = buffer.GetGlyphInfoSpan();
        var places = buffer.GetGlyphPositionSpan();
        var glyphs = new Glyph[infos.Length];
        for (int i = 0; i < glyphs.Length; i++)
        {
            int index = (int)infos[i].Cluster;
            float advance = (float)places[i].XAdvance / Font.Scale;
            glyphs[i] = new Glyph((ushort)infos[i].Codepoint, index, advance, (float)places[i].XOffset / Font.Scale, (float)places[i].YOffset / Font.Scale);
            _advances[index] += advance;
        }
        return glyphs;
    }
}
