using System.Text;

namespace Engine;

/// <summary>A text without its markup, and the colour of each character; null takes the text's own.</summary>
sealed record Markup(string Text, Color?[]? Colors)
{
    const string Open = "<color=", Close = "</color>";

    /// <summary>Takes out &lt;color=#RRGGBB&gt;...&lt;/color&gt;. Whatever is no such mark stays as it is written.</summary>
    public static Markup Read(string text)
    {
        text = text.ReplaceLineEndings("\n");
        if (!text.Contains(Open, StringComparison.Ordinal))
            return new Markup(text, null);
        var plain = new StringBuilder(text.Length);
        List<Color?> colors = [];
        Stack<Color?> open = new([null]);
        for (int i = 0; i < text.Length;)
        {
            int length = ReadMark(text.AsSpan(i), open);
            i += length;
            if (length > 0)
                continue;
            plain.Append(text[i++]);
            colors.Add(open.Peek());
        }
        return new Markup(plain.ToString(), [.. colors]);
    }

    /// <returns>How long the mark is; 0 when there is none.</returns>
    static int ReadMark(ReadOnlySpan<char> text, Stack<Color?> open)
    {
        if (open.Count > 1 && text.StartsWith(Close))
        {
            open.Pop();
            return Close.Length;
        }
        int end = text.StartsWith(Open) ? text.IndexOf('>') : -1;
        if (end < 0 || !Color.TryParse(text[Open.Length..end].Trim('"').ToString(), out var color))
            return 0;
        open.Push(color);
        return end + 1;
    }
}
