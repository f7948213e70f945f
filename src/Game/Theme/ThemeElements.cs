using System.Numerics;
using Engine;

namespace QXGame;

/// <summary>What a themed widget shows in one theme.</summary>
public abstract class ThemeConfigBase
{
    public Theme id;
}

/// <summary>The looks of one kind of widget, one entry for each theme.</summary>
[Settings]
public abstract class ThemeSettingsAsset<T> where T : ThemeConfigBase
{
    public List<T> themeConfigs = [];

    /// <returns>The theme's entry, else the first one, which then serves both themes; null when there is none.</returns>
    public T? GetConfig(Theme theme) => themeConfigs.Find(config => config.id == theme) ?? themeConfigs.FirstOrDefault();
}

public sealed class ThemeColor : ThemeSettingsAsset<ThemeColorConfig>;

public sealed class ThemeColorConfig : ThemeConfigBase
{
    public Color color = Color.White;
}

public sealed class ThemeSpriteColor : ThemeSettingsAsset<ThemeSpriteColorConfig>
{
    /// <summary>Whether the sprite changes with the theme, not only its colour.</summary>
    public bool switchSprite = true;
}

public sealed class ThemeSpriteColorConfig : ThemeConfigBase
{
    public Sprite? sprite;
    public Color color = Color.White;
}

public sealed class ThemeTextColorShadow : ThemeSettingsAsset<ThemeTextColorShadowConfig>
{
    public bool changeShadow = true;
}

public sealed class ThemeTextColorShadowConfig : ThemeConfigBase
{
    public Color textColor = Color.White;
    public bool shadowEnable;
    public Color shadowColor = Color.White;
    public Vector2 effectDistance;
}
