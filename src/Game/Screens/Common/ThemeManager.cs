using Engine;
using TQ;

namespace QXGame;

/// <summary>Knows the current theme and all its colours.</summary>
public sealed class ThemeManager : Singleton<ThemeManager>
{
    Theme _currentTheme;

    public static ThemeSuitSetting Setting => GlobalSettings.Instance.ThemeSuitSetting;

    /// <summary>A theme that has no suit changes nothing. Else everybody hears "ThemeChanged".</summary>
    public Theme CurrentTheme
    {
        get => _currentTheme;
        set
        {
            if (Setting.GetThemeSuit(value) is null)
                return;
            _currentTheme = value;
            App.Event.DispatchEvent(GameEvent.ThemeChanged);
        }
    }

    public ThemeSuit ActiveThemeSuit => Setting.GetThemeSuit(_currentTheme)!;

    public LevelColorPalette ActivePalette => Setting.GetColorPalette(ActiveThemeSuit.levelColorPaletteIndex[0]);

    public LineMaterialSet ActiveLineMaterialSet => Setting.GetMaterialSet(0);

    /// <summary>The level's background is the palette's, not one that a debug panel has set.</summary>
    public bool UsesPaletteBackground => true;

    public void Init()
    {
    }

    public Color GetBackgroundColor() => ActivePalette.backgroundColor;

    public Color GetDotColor() => ActiveThemeSuit.dotColor;

    public Color GetDotContrailColor() => ActiveThemeSuit.dotContrailColor;

    public Color GetDotEndingColor() => ActiveThemeSuit.dotEndingColor;

    public Color GetBlockedColor() => ActiveThemeSuit.blockedColor;

    /// <summary>Of an arrow that is held or hinted.</summary>
    public Color GetHintColor() => ActiveThemeSuit.hintFixedColor;

    /// <summary>Of an arrow that has stopped another one.</summary>
    public Color GetFlashColor() => ActiveThemeSuit.lineFlashColor;

    /// <summary>Of the ray of an arrow that was never blocked.</summary>
    public Color GetHintLineColor() => ActiveThemeSuit.hintLineColor;

    public Color GetHintBlockedLineColor() => ActiveThemeSuit.hintBlockedLineColor;

    public Color GetInCircleColor() => ActiveThemeSuit.inCircleColor;

    public Color GetOutCircleColor() => ActiveThemeSuit.outCircleColor;

    public Color[]? GetLineColors() => ActivePalette.lineColors;

    /// <summary>The line colours again, unless heads have colours of their own.</summary>
    public Color[]? GetHeadColors()
    {
        var palette = ActivePalette;
        bool isOwn = RemoteConfigsManager.Instance.GetConfig<PerformanceConfig>().segment_head_color;
        return isOwn && palette.headColors.Length == palette.lineColors.Length ? palette.headColors : palette.lineColors;
    }
}
