using Engine;

namespace Pelko.UI;

/// <summary>Writes the text of its node in the theme's letters, or in those of another family.</summary>
public sealed class FontFamilyAdapter : Component
{
    public bool overrideThemeFont;

    /// <summary>Counts while <see cref="overrideThemeFont"/> is set.</summary>
    public PelkoFontFamily? customFontFamily;
    public FontWeight currentFontWeight = FontWeight.W400;
    public bool applyOnWake = true;

    /// <summary>Chooses the letters anew whenever the text says something else.</summary>
    public bool applyOnTextChanged = true;

    /// <summary>What older templates call <see cref="currentFontWeight"/>.</summary>
    [Authored] FontWeight? currentWeight = null;

    string _lastTextContent = "";

    public void ApplyFontSettings()
    {
        if (Get<Text>() is not { } text)
            Log.E("PelkoFontFamilyAdapter: No Text component found!");
        else if (GetFontFamilyToUse()?.GetFontForWeight(currentFontWeight) is { } font)
            text.Font = font;
    }

    /// <returns>Null when the theme's family is overridden by none.</returns>
    public PelkoFontFamily? GetFontFamilyToUse() =>
        overrideThemeFont ? customFontFamily : PelkoTheme.Instance.Current?.fontScheme.fontFamily ?? PelkoFontFamily.GetArialFontFamily();

    public void SetFontWeight(FontWeight weight) => Set(ref currentFontWeight, weight);

    public void SetOverrideThemeFont(bool overrideTheme) => Set(ref overrideThemeFont, overrideTheme);

    public void SetCustomFontFamily(PelkoFontFamily? fontFamily)
    {
        customFontFamily = fontFamily;
        if (overrideThemeFont)
            ApplyFontSettings();
    }

    protected override void OnWake()
    {
        (currentFontWeight, currentWeight) = (currentWeight ?? currentFontWeight, null);
        _lastTextContent = Get<Text>()?.Value ?? "";
        if (applyOnWake)
            ApplyFontSettings();
    }

    protected override void OnUpdate()
    {
        if (!applyOnTextChanged || Get<Text>() is not { } text || text.Value == _lastTextContent)
            return;
        _lastTextContent = text.Value;
        ApplyFontSettings();
    }

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        ApplyFontSettings();
    }
}
