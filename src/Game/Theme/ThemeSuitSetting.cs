using Engine;

namespace QXGame;

/// <summary>The two looks of the game. Stored by number.</summary>
public enum Theme
{
    Dark,
    Light,
}

/// <summary>Colours and materials of both themes. No list may be empty.</summary>
public sealed class ThemeSuitSetting
{
    public List<LevelColorPalette> colorPalettes = [];
    public List<LineMaterialSet> materialSets = [];
    public List<ThemeSuit> themeSuits = [];

    /// <returns>The first suit of the theme, or null.</returns>
    public ThemeSuit? GetThemeSuit(Theme id) => themeSuits.Find(suit => suit.id == id);

    /// <summary>An index outside the list counts as its nearest end.</summary>
    public LevelColorPalette GetColorPalette(int index) => colorPalettes[Math.Clamp(index, 0, colorPalettes.Count - 1)];

    /// <inheritdoc cref="GetColorPalette"/>
    public LineMaterialSet GetMaterialSet(int index) => materialSets[Math.Clamp(index, 0, materialSets.Count - 1)];
}

public sealed class LevelColorPalette
{
    public Color backgroundColor;

    /// <summary>Colours of arrow bodies; levels number them from 1.</summary>
    public Color[] lineColors = [];
    public Color[] headColors = [];
}

public sealed class LineMaterialSet
{
    public Material arrowHeadMaterial = null!;
    public Material arrowBodyMaterial = null!;
}

/// <summary>All colours of one theme beside the palettes.</summary>
public sealed class ThemeSuit
{
    public Theme id;

    /// <summary>The palettes that the theme offers; never empty.</summary>
    public List<int> levelColorPaletteIndex = [];
    public Color dotColor;
    public Color hintFixedColor;
    public Color blockedColor;
    public Color lineFlashColor = Color.White;
    public Color hintLineColor = Color.White;
    public Color hintBlockedLineColor = Color.White;
    public Color dotContrailColor;
    public Color inCircleColor;
    public Color outCircleColor;
    public Color dotEndingColor;

    /// <summary>Label colours of hard and super hard.</summary>
    public List<Color> difficultyFontColors = [];
    public bool difficultyTextShadow;
}
