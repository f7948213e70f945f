using System.Globalization;

namespace Engine;

/// <summary>Steps through a text as its reader sees it: an emoji, or a letter with all its marks, is one character.</summary>
static class TextSteps
{
    /// <summary>The end of the character that begins here.</summary>
    public static int Next(string text, int at) => at + StringInfo.GetNextTextElementLength(text, at);

    /// <summary>The begin of the character that ends here.</summary>
    public static int Previous(string text, int at)
    {
        // Only a known begin tells where the next ones are, and a line's is one.
        int begin = at < 2 ? 0 : text.LastIndexOf('\n', at - 2) + 1;
        for (int next = begin; next < at; next = Next(text, next))
            begin = next;
        return begin;
    }

    public static int Count(string text)
    {
        int count = 0;
        for (int i = 0; i < text.Length; i = Next(text, i))
            count++;
        return count;
    }

    /// <summary>The begin of the next word, or the text's end.</summary>
    public static int NextWord(string text, int at)
    {
        bool hasLeft = false;
        for (; at < text.Length && !(hasLeft && IsWord(text, at)); at = Next(text, at))
            hasLeft |= !IsWord(text, at);
        return at;
    }

    /// <summary>The begin of the last word that begins before this place, or the text's.</summary>
    public static int PreviousWord(string text, int at)
    {
        int begin = 0;
        bool wasWord = false;
        for (int i = 0; i < at; i = Next(text, i))
        {
            if (IsWord(text, i) && !wasWord)
                begin = i;
            wasWord = IsWord(text, i);
        }
        return begin;
    }

    /// <summary>The word at a place; between two words, what parts them.</summary>
    public static (int Start, int End) WordAt(string text, int at)
    {
        // After a word's last letter the word is meant.
        if (at > 0 && (at == text.Length || !IsWord(text, at)))
            at = Previous(text, at);
        int start = 0, end = 0;
        while (end < text.Length && (end <= at || IsWord(text, end) == IsWord(text, start)))
        {
            if (IsWord(text, end) != IsWord(text, start))
                start = end;
            end = Next(text, end);
        }
        return (start, end);
    }

    static bool IsWord(string text, int at) => char.IsLetterOrDigit(text, at);
}
