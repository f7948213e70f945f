using Engine;

namespace Pelko.UI;

public enum FontWeight
{
    W100,
    W200,
    W300,
    W400,
    W500,
    W600,
    W700,
    W800,
    W900,
}

/// <summary>The letters of one weight.</summary>
public sealed class PelkoFont
{
    public FontWeight fontWeight = FontWeight.W400;
    public Font? font;

    /// <summary>What older files call <see cref="fontWeight"/>.</summary>
    public FontWeight weight { set => fontWeight = value; }
}

/// <summary>Letters in several weights. The nearest stands in for one that is missing.</summary>
[Settings]
public sealed class PelkoFontFamily
{
    static readonly string[] _weightNames = ["Thin", "Extra Light", "Light", "Regular", "Medium", "Semi Bold", "Bold", "Extra Bold", "Black"];
    static readonly Static<PelkoFontFamily> _arial = new();

    public string familyName = "New Font Family";

    /// <summary>Whether the first font serves every weight.</summary>
    public bool isVariableFont;
    public List<PelkoFont> weightVariants = [];
    public FontWeight defaultFontWeight = FontWeight.W400;

    /// <summary>What older files call <see cref="defaultFontWeight"/>.</summary>
    public FontWeight defaultWeight { set => defaultFontWeight = value; }

    /// <summary>The family of a theme that has none: the game's own letters, regular and bold.</summary>
    public static PelkoFontFamily GetArialFontFamily() => _arial.GetOrMake(static () => new PelkoFontFamily
    {
        familyName = "Arial",
        weightVariants =
        [
            new PelkoFont { fontWeight = FontWeight.W400, font = Font.Of(TextWeight.Regular) },
            new PelkoFont { fontWeight = FontWeight.W700, font = Font.Of(TextWeight.Bold) },
        ],
    });

    /// <summary>From 100 to 900.</summary>
    public static int GetWeightValue(FontWeight weight) => Enum.IsDefined(weight) ? ((int)weight + 1) * 100 : 400;

    public static string GetWeightName(FontWeight weight) => _weightNames[GetWeightValue(weight) / 100 - 1];

    /// <summary>Whether it has any font; if not, the log says what is missing.</summary>
    public bool Validate()
    {
        if (weightVariants.Exists(static variant => variant.font is not null))
            return true;
        Log.E($"Font Family '{familyName}': {(weightVariants.Count == 0 ? "No weight variants defined" : "No valid fonts assigned")}");
        return false;
    }

    public List<FontWeight> GetAvailableWeights() =>
        [.. weightVariants.Where(static variant => variant.font is not null).Select(static variant => variant.fontWeight).Distinct()];

    /// <returns>The font of the nearest weight, the first of several; null, with a warning, when the family has none.</returns>
    public Font? GetFontForWeight(FontWeight fontWeight)
    {
        if (isVariableFont && weightVariants.Count > 0)
            return weightVariants[0].font;
        var nearest = weightVariants.Where(static variant => variant.font is not null)
            .MinBy(variant => Math.Abs(GetWeightValue(variant.fontWeight) - GetWeightValue(fontWeight)));
        if (nearest is null)
            Log.W($"Font Family '{familyName}': No valid font found for weight {fontWeight}");
        return nearest?.font;
    }
}
