using System.Collections.Concurrent;
using SkiaSharp;

namespace Engine;

/// <summary>
/// The look's typeface in its weights. For characters that it lacks, those that the game puts beside it in the folder "Fonts"
/// ("Name-Regular.otf" and "Name-Bold.otf"), asked in the order of their names, and then the system's. Any thread may ask.
/// </summary>
static class Fonts
{
    /// <summary>Height of a capital, and how far a line reaches above and below its base, in parts of the font size.</summary>
    public const float Capital = 0.711f, Ascent = 0.927f, Descent = 0.244f;

    /// <summary>All characters below this one are the look's typeface's own.</summary>
    public const int FirstUncertain = 0x250;

    const string Look = "Roboto";

    static readonly string _folder = Path.Combine(AppContext.BaseDirectory, "Fonts");
    static readonly ConcurrentDictionary<TextWeight, Font> _own = [];
    static readonly ConcurrentDictionary<TextWeight, Lazy<Font?>[]> _brought = [];
    static readonly ConcurrentDictionary<(int Codepoint, TextWeight Weight, string Language), Font> _chosen = [];
    static readonly ConcurrentDictionary<(string Family, TextWeight Weight), Font> _borrowed = [];

    public static Font Get(TextWeight weight) => _own.GetOrAdd(weight, static weight => new Font(Open(weight), weight));

    /// <summary>
    /// The face that shows a character: the own one if it can, else one that the game brings, else the system's best for the
    /// chosen language (Chinese and Japanese share characters that they draw differently), else the own one's empty box.
    /// </summary>
    public static Font Get(TextWeight weight, int codepoint) => codepoint < FirstUncertain
        ? Get(weight)
        : _chosen.GetOrAdd((codepoint, weight, Localization.Language), static key => Choose(key.Codepoint, key.Weight, key.Language));

    /// <summary>Whether there is any face that shows a character, not only as an empty box.</summary>
    public static bool CanDraw(int codepoint, string language) => Choose(codepoint, TextWeight.Regular, language).Has(codepoint);

    /// <summary>Does what is slow the first time, so that a worker thread can do it while the window opens.</summary>
    public static void Warm()
    {
        foreach (var weight in Enum.GetValues<TextWeight>())
            _ = new ShapedText("Warm", weight, spaced: false);
    }

    static SKTypeface Open(TextWeight weight) => Read(Path.Combine(_folder, $"{Look}-{weight}.ttf")) ?? SKTypeface.FromFamilyName(null, StyleOf(weight));

    /// <summary>Where one of the game's files can't be read, the system's letters stand in, so that no text is missing.</summary>
    static SKTypeface? Read(string file)
    {
        var typeface = SKTypeface.FromFile(file);
        if (typeface is null)
            EngineLog.Warning($"{file} is missing or damaged, so the system's letters stand in for it");
        return typeface;
    }

    static Font Choose(int codepoint, TextWeight weight, string language)
    {
        var face = Get(weight);
        if (face.Has(codepoint))
            return face;
        foreach (var brought in _brought.GetOrAdd(weight < TextWeight.Bold ? TextWeight.Regular : TextWeight.Bold, FindBrought))
            if (brought.Value?.Has(codepoint) == true)
                return brought.Value;
        var match = SKFontManager.Default.MatchCharacter(null, StyleOf(weight), [language], codepoint);
        return match is null ? face : _borrowed.GetOrAdd((match.FamilyName, weight), _ => new Font(match, weight));
    }

    /// <summary>They are large, so none is opened before a text needs it.</summary>
    static Lazy<Font?>[] FindBrought(TextWeight weight) => !Directory.Exists(_folder) ? [] :
        [.. Directory.GetFiles(_folder, $"*-{weight}*").Order(StringComparer.Ordinal)
            .Where(static file => !Path.GetFileName(file).StartsWith(Look, StringComparison.Ordinal))
            .Select(file => new Lazy<Font?>(() => Read(file) is { } typeface ? new Font(typeface, weight) : null))];

    static SKFontStyle StyleOf(TextWeight weight) => new((int)weight, (int)SKFontStyleWidth.Normal, SKFontStyleSlant.Upright);
}
