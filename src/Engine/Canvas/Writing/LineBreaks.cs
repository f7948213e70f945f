namespace Engine;

/// <summary>Where a line may end: after blanks and hyphens, and between the characters of scripts that are written without blanks.</summary>
static class LineBreaks
{
    const string NeverFirst = "!),.:;?]}%\u00B0\u2019\u201D\u2026\u3001\u3002\u3005\u3009\u300B\u300D\u300F\u3011\u3015\u3017\u30FB\u30FC\uFF01\uFF05\uFF09\uFF0C\uFF0E\uFF1A\uFF1B\uFF1F\uFF3D\uFF5D"
        + "\u3041\u3043\u3045\u3047\u3049\u3063\u3083\u3085\u3087\u30A1\u30A3\u30A5\u30A7\u30A9\u30C3\u30E3\u30E5\u30E7";
    const string NeverLast = "([{$\u2018\u201C\u3008\u300A\u300C\u300E\u3010\u3014\u3016\uFF08\uFF3B\uFF5B\uFFE5";

    /// <summary>Whether a line may end after this character.</summary>
    public static bool IsAfter(string text, int index)
    {
        if (index + 1 >= text.Length)
            return false;
        char here = text[index], next = text[index + 1];
        if (IsBlank(here) || IsBlank(next))
            return !IsBlank(next);
        if (here is '-' or '\u2010' or '\u2013')
            return char.IsLetter(next) && index > 0 && char.IsLetterOrDigit(text[index - 1]);
        return (IsUnspaced(here) || IsUnspaced(next)) && !char.IsLowSurrogate(next) && !NeverFirst.Contains(next) && !NeverLast.Contains(here);
    }

    public static bool IsBlank(char character) => character is ' ' or '\t' or '\u200B' or '\u3000';

    static bool IsUnspaced(char character) =>
        character is >= '\u2E80' and <= '\uA4CF' or >= '\uF900' and <= '\uFAFF' or >= '\uFE30' and <= '\uFE4F' or >= '\uFF00' and <= '\uFFEF'
            or >= '\uD840' and <= '\uD8BF';
}
