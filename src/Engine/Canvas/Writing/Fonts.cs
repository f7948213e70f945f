using System.Collections.Concurrent;
using SkiaSharp;

namespace Engine;

/// <summary>The look's typeface in its weights, and the system's for characters that it lacks. Any thread may ask.</summary>
static class Fonts
{
    /// <summary>Height of a capital, and how far a line reaches above and below its base, in parts of the font size.</summary>
    public const float Capital = 0.711f, Ascent = 0.927f, Descent = 0.244f;

    /// <summary>All characters below this one are the look's typeface's own.</summary>
    public const int FirstUncertain = 0x250;

    static readonly ConcurrentDictionary<FontWeight, Font> _own = [];
    static readonly ConcurrentDictionary<(int Codepoint, FontWeight Weight, string Language), Font> _chosen = [];
    static readonly ConcurrentDictionary<(string Family, FontWeight Weight), Font> _borrowed = [];

    public static Font Get(FontWeight weight) => _own.GetOrAdd(weight, static weight => new Font(Open(weight), weight));

    /// <summary>
    /// The face that shows a character: the own one if it can, else the system's best for the chosen language (Chinese and
    /// Japanese share characters that they draw differently), else the own one's empty box.
    /// </summary>
    public static Font Get(FontWeight weight, int codepoint) => codepoint < FirstUncertain
        ? Get(weight)
        : _chosen.GetOrAdd((codepoint, weight, Localization.Language), static key => Choose(key.Codepoint, key.Weight, key.Language));

    /// <summary>Whether there is any face that shows a character, not only as an empty box.</summary>
    public static bool CanDraw(int codepoint, string language) => Get(FontWeight.Regular).Has(codepoint) || Borrow(codepoint, FontWeight.Regular, language) is not null;

    /// <summary>Does what is slow the first time, so that a worker thread can do it while the window opens.</summary>
    public static void Warm()
    {
        foreach (var weight in Enum.GetValues<FontWeight>())
            _ = new ShapedText("Warm", weight, spaced: false);
    }

    /// <summary>Where the game's own file can't be read, the system's letters stand in, so that no text is missing.</summary>
    static SKTypeface Open(FontWeight weight)
    {
        var file = Path.Combine(AppContext.BaseDirectory, "Fonts", $"Roboto-{weight}.ttf");
        if (SKTypeface.FromFile(file) is { } own)
            return own;
        EngineLog.Warning($"{file} is missing or damaged, so the system's letters stand in for it");
        return SKTypeface.FromFamilyName(null, StyleOf(weight));
    }

    static Font Choose(int codepoint, FontWeight weight, string language)
    {
        var face = Get(weight);
        if (face.Has(codepoint))
            return face;
        var match = Borrow(codepoint, weight, language);
        return match is null ? face : _borrowed.GetOrAdd((match.FamilyName, weight), _ => new Font(match, weight));
    }

    static SKTypeface? Borrow(int codepoint, FontWeight weight, string language) =>
        SKFontManager.Default.MatchCharacter(null, StyleOf(weight), [language], codepoint);

    static SKFontStyle StyleOf(FontWeight weight) => new((int)weight, (int)SKFontStyleWidth.Normal, SKFontStyleSlant.Upright);
}
