/*
 * Bundles the looks that a theme hands to widgets through IUIThemeHolder. Single schemes start as
 * empty objects and lists as empty lists, so a new theme can be read at once, except for its name,
 * which is null until set. The lookups by id walk their list in order: of duplicates the first
 * wins, and an unknown id gives null.
 */
using Engine;

namespace Pelko.UI;

/// <summary>One look for all widgets.</summary>
[Settings]
public sealed class PelkoThemeData
{
    public string name = null!;
    public PelkoColorScheme colorScheme = new();
    public List<PelkoButtonStyle> buttonScheme = [];
    public PelkoIconScheme iconScheme = new();
    public PelkoFontScheme fontScheme = new();
    public List<PelkoTextStyle> textScheme = [];
    public List<AutoSizeTextStyle> textAreaScheme = [];
    public List<PelkoTextExtensionStyle> textExtensionScheme = [];
    public List<PelkoContainerStyle> containerScheme = [];
    public TileTheme tileTheme = new();
    public NavigationBarTheme navigationBarTheme = new();
    public RatingTheme ratingTheme = new();

    /// <summary>Looks of any kind, for the host's own widgets.</summary>
    public List<IUIStyle> customScheme = [];

    public PelkoButtonStyle? GetButtonStyle(string id) => buttonScheme.Find(style => style.id == id);

    public PelkoTextStyle? GetTextStyle(string id) => textScheme.Find(style => style.id == id);

    public PelkoTextExtensionStyle? GetTextExtensionStyle(string id) => textExtensionScheme.Find(style => style.id == id);

    public PelkoContainerStyle? GetContainerStyle(string id) => containerScheme.Find(style => style.id == id);

    /// <summary>
    /// OfType skips nulls and also matches base types and interfaces. The list is new on each call,
    /// but its styles are the theme's own objects.
    /// </summary>
    public List<T> GetCustomScheme<T>() => [.. customScheme.OfType<T>()];
}
