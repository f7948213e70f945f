using Engine;
using Pelko;
using Pelko.UI;
using TQ;

namespace QXGame;

/// <summary>
/// Decides between the dark and the light theme, and knows every colour that the board and the interface ask for. The player's
/// own choice counts as long as the remote settings let players choose.
/// </summary>
public sealed partial class ThemeManager : Singleton<ThemeManager>
{
    public const string ThemeIndexKey = "THEME_INDEX";

    const float SwitchSeconds = 0.2f;

    readonly HashSet<ThemeBaseComponent> _themeComponents = [];
    Theme _currentTheme;
    int _colorPaletteIndex;
    int _lineMaterialSetIndex;
    ThemeSuit? _activeThemeSuit;
    LevelColorPalette? _activePalette;
    LineMaterialSet? _activeLineMaterialSet;

    public static ThemeSuitSetting Setting => GlobalSettings.Instance.ThemeSuitSetting;

    /// <summary>Setting it repaints everything and tells "ThemeChanged", but stores nothing. A theme without a suit changes nothing.</summary>
    public Theme CurrentTheme
    {
        get => _currentTheme;
        set
        {
            if (Setting.GetThemeSuit(value) is not { } suit)
                return;
            _currentTheme = value;
            ActiveThemeSuit = suit;
            PelkoTheme.Choose(value == Theme.Light ? "Light" : "Default");
            foreach (var element in _themeComponents.ToArray())
            {
                if (element.IsAlive())
                    element.RefreshByTheme(value);
            }
            GameEvent.ThemeChanged.Raise();
        }
    }

    /// <summary>Setting it also takes the suit's palette, without telling anybody.</summary>
    public ThemeSuit ActiveThemeSuit
    {
        get => _activeThemeSuit ??= Setting.GetThemeSuit(_currentTheme)!;
        set
        {
            _activeThemeSuit = value;
            SelectPalette();
        }
    }

    public LevelColorPalette ActivePalette
    {
        get => _activePalette ?? SelectPalette();
        set => _activePalette = value;
    }

    public LineMaterialSet ActiveLineMaterialSet
    {
        get => _activeLineMaterialSet ??= Setting.GetMaterialSet(_lineMaterialSetIndex);
        set => _activeLineMaterialSet = value;
    }

    /// <summary>Which of the suit's palettes is in use; one beyond the last counts as the last.</summary>
    public int ColorPaletteIndex
    {
        get => _colorPaletteIndex;
        set
        {
            _colorPaletteIndex = value;
            SelectPalette();
        }
    }

    /// <summary>Setting it has the arrows on the board take that set.</summary>
    public int MaterialSetIndex
    {
        get => _lineMaterialSetIndex;
        set
        {
            _lineMaterialSetIndex = value;
            ActiveLineMaterialSet = Setting.GetMaterialSet(value);
            ApplyLineMaterial();
        }
    }

    /// <summary>Label colours of hard and super hard levels.</summary>
    public List<Color> DifficultyFontColors => ActiveThemeSuit.difficultyFontColors;

    public bool DifficultyTextShadow => ActiveThemeSuit.difficultyTextShadow;

    /// <summary>Whether the player's choice is the light theme and counts. Can be asked before anything is loaded.</summary>
    public static bool WillBeLight()
    {
        if (App.LocalStorage.GetData(ThemeIndexKey, (int)Theme.Dark) != (int)Theme.Light)
            return false;
        RemoteConfigManager.Instance.Prepare().Forget();
        RemoteConfigsManager.Instance.UpdateConfig<ThemeModeConfig>();
        return ResolveTheme() == Theme.Light;
    }

    /// <summary>Shows the theme for the first time, and follows the remote settings from then on.</summary>
    public void Init()
    {
        CurrentTheme = ResolveTheme();
        ColorPaletteIndex = PaletteFromRemote;
        GameEvent.RemoteConfigsUpdate.Add(OnRemoteConfigsUpdate, this);
    }

    /// <summary>The player chooses a theme, for later runs too. Does nothing where the remote settings don't let players choose.</summary>
    public void SwitchTheme(Theme theme)
    {
        if (theme == _currentTheme || !Remote<ThemeModeConfig>().enable)
            return;
        Stage.Current.FadeFromNow(SwitchSeconds);
        CurrentTheme = theme;
        App.LocalStorage.SetData(ThemeIndexKey, (int)_currentTheme);
        GameEvent.SwitchTheme.Raise();
    }

    /// <summary>Colours the widget now and whenever the theme changes.</summary>
    public void RegisterThemeElement(ThemeBaseComponent element)
    {
        if (_themeComponents.Contains(element))
            return;
        element.RefreshByTheme(_currentTheme);
        _themeComponents.Add(element);
    }

    public void UnregisterThemeElement(ThemeBaseComponent element) => _themeComponents.Remove(element);

    static int PaletteFromRemote => Remote<PerformanceConfig>().theme_index;

    static T Remote<T>() where T : BaseConfig, new() => RemoteConfigsManager.Instance.GetConfig<T>();

    static Theme ResolveTheme()
    {
        var mode = Remote<ThemeModeConfig>();
        var theme = mode.GetDefaultTheme();
        if (!mode.enable)
            return theme;
        var stored = (Theme)App.LocalStorage.GetData(ThemeIndexKey, (int)theme);
        return Enum.IsDefined(stored) ? stored : theme;
    }

    void OnRemoteConfigsUpdate()
    {
        ColorPaletteIndex = PaletteFromRemote;
        var theme = ResolveTheme();
        if (theme != _currentTheme)
            CurrentTheme = theme;
        if (LevelWorld.HasInstance)
            LevelWorld.Instance.RefreshPalette();
    }

    LevelColorPalette SelectPalette()
    {
        var offered = ActiveThemeSuit.levelColorPaletteIndex;
        return _activePalette = Setting.GetColorPalette(offered[Math.Clamp(_colorPaletteIndex, 0, offered.Count - 1)]);
    }
}
