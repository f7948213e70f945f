using Engine;

namespace Pelko.UI;

/// <summary>
/// All themes, and which of them is shown. Widgets find their looks in that one by style codes: "Primary" and "Default:Primary" are both
/// its style "Primary".
/// </summary>
[Settings]
public sealed class PelkoTheme
{
    public const string INSTANCE_NAME = "PelkoTheme";
    public const char K_STYLE_SPLIT = ':';

    static readonly Static<PelkoTheme> _instance = new();
    static readonly Static<PelkoThemeData> _currentThemeData = new();
    static readonly Static<string> _chosen = new();

    public PelkoThemeData[] themes = [];
    public string currentThemeName = "";

    public static event Action<PelkoThemeData> OnThemeChanged
    {
        add => Instance.Changed += value;
        remove => _instance.Value?.Changed -= value;
    }

    event Action<PelkoThemeData>? Changed;

    public static PelkoTheme Instance => _instance.GetOrMake(Load);

    /// <summary>The theme that was shown at the first look. <see cref="Current"/> follows later changes.</summary>
    public static PelkoThemeData? CurrentTheme => _currentThemeData.Value ??= Instance.GetCurrentTheme();

    /// <summary>The theme that is shown.</summary>
    public PelkoThemeData? Current => GetCurrentTheme();

    /// <summary>Shows the host's theme of this name from now on. The themes are not loaded before a widget needs them.</summary>
    public static void Choose(string themeName)
    {
        _chosen.Value = themeName;
        _instance.Value?.SetCurrentTheme(themeName);
    }

    /// <returns>Without a theme, and the reason in the log, when the file can't be read.</returns>
    public static PelkoTheme Load()
    {
        PelkoTheme loaded;
        try
        {
            loaded = Packages.LoadResource<PelkoTheme>(INSTANCE_NAME);
        }
        catch (AssetException fault)
        {
            Log.E($"Can not found <PelkoUIThemeCollector>\n{fault.Message}");
            return new PelkoTheme();
        }
        loaded.currentThemeName = _chosen.Value ?? loaded.currentThemeName;
        return loaded;
    }

    /// <returns>The first theme, and a line in the log, when there is none of the current name; null without themes.</returns>
    public PelkoThemeData? GetCurrentTheme()
    {
        if (string.IsNullOrEmpty(currentThemeName))
            Log.W("No theme is currently selected!");
        else if (GetTheme(currentThemeName) is { } theme)
            return theme;
        else
            Log.E($"Current theme '{currentThemeName}' not found!");
        return themes.FirstOrDefault();
    }

    public PelkoThemeData? GetTheme(string themeName) => Array.Find(themes, theme => theme.name == themeName);

    public string[] GetThemeNames() => [.. themes.Select(static theme => theme.name)];

    /// <summary>Lasts until the game ends. A name that no theme has changes nothing.</summary>
    public void SetCurrentTheme(string themeName)
    {
        if (GetTheme(themeName) is not { } theme)
        {
            Log.E($"Cannot set current theme: Theme '{themeName}' not found!");
            return;
        }
        currentThemeName = themeName;
        Isolated.Raise(Changed, theme);
    }

    /// <param name="themeName">Empty when the code names only a style.</param>
    public static void ParseStyleCode(string code, out string themeName, out string styleName) =>
        (themeName, styleName) = code.Split(K_STYLE_SPLIT) is [var theme, var style, ..] ? (theme, style) : ("", code);

    /// <param name="themeEntity">Null when there is no such theme.</param>
    public static void GetThemeAndStyleNameByCode(string styleCode, out PelkoThemeData? themeEntity, out string styleName)
    {
        ParseStyleCode(styleCode, out var themeName, out styleName);
        themeEntity = themeName == "" ? CurrentTheme : Instance.GetTheme(themeName);
    }

    /// <summary>What a widget looks like: the style of its code in the theme that is shown, whichever theme the code names.</summary>
    /// <param name="find">Finds a style by its id, such as "Primary".</param>
    internal static T? FindStyle<T>(string styleCode, Func<PelkoThemeData, string, T?> find) where T : class
    {
        ParseStyleCode(styleCode, out _, out var styleName);
        return Instance.Current is { } theme ? find(theme, styleCode) ?? find(theme, styleName) : null;
    }
}
