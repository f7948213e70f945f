/*
 * Holds the data of which themes are made; nothing here draws or checks anything. The attributes
 * on IUIStyle let System.Text.Json pick the class from "kind" wherever the declared type is
 * IUIStyle, as in PelkoThemeData.customScheme. Lists of one concrete class, such as buttonScheme,
 * need no such choice. A new style class needs its own JsonDerivedType line, or the serializer
 * refuses it there. As nameof supplies the names, renaming a class also changes what files must
 * say. The values are public fields, which the serializer passes over unless its options include
 * fields.
 */
using System.Numerics;
using System.Text.Json.Serialization;
using Engine;

namespace Pelko.UI;

/// <summary>A look that themes can hold. In their files "kind" names the class.</summary>
[JsonPolymorphic(TypeDiscriminatorPropertyName = "kind")]
[JsonDerivedType(typeof(PelkoTextStyle), nameof(PelkoTextStyle))]
[JsonDerivedType(typeof(AutoSizeTextStyle), nameof(AutoSizeTextStyle))]
[JsonDerivedType(typeof(PelkoIconStyle), nameof(PelkoIconStyle))]
[JsonDerivedType(typeof(PelkoContainerStyle), nameof(PelkoContainerStyle))]
[JsonDerivedType(typeof(PelkoButtonStyle), nameof(PelkoButtonStyle))]
[JsonDerivedType(typeof(PelkoColorStyle), nameof(PelkoColorStyle))]
[JsonDerivedType(typeof(PelkoColorScheme), nameof(PelkoColorScheme))]
[JsonDerivedType(typeof(PelkoIconScheme), nameof(PelkoIconScheme))]
[JsonDerivedType(typeof(PelkoFontScheme), nameof(PelkoFontScheme))]
[JsonDerivedType(typeof(PelkoTextExtensionStyle), nameof(PelkoTextExtensionStyle))]
[JsonDerivedType(typeof(DialogTheme), nameof(DialogTheme))]
[JsonDerivedType(typeof(TileTheme), nameof(TileTheme))]
[JsonDerivedType(typeof(NavigationBarTheme), nameof(NavigationBarTheme))]
[JsonDerivedType(typeof(RatingTheme), nameof(RatingTheme))]
public interface IUIStyle;

/// <summary>
/// A style that sets only its id is white, 14 high and centred, with a black shadow of (1, 1). Its
/// outline has a colour but zero size until outlineSize is given.
/// </summary>
public sealed class PelkoTextStyle : IUIStyle
{
    public string id = "";
    public int fontSize = 14;
    public Color fontColor = Color.White;
    public TextAlign alignment = TextAlign.Middle;
    public bool raycastTarget;
    public Vector2 outlineSize;
    public Color outlineColor = Color.Black;
    public Vector2 shadowSize = Vector2.One;
    public Color shadowColor = Color.Black;
}

/// <summary>The look of a text that grows with its lines.</summary>
public sealed class AutoSizeTextStyle : IUIStyle
{
    /// <summary>
    /// Has no initializer, and neither have the fields below, so whatever is left out is zero or
    /// the default colour, unlike in PelkoTextStyle, where the size would be 14. There is no id
    /// either: PelkoThemeData keeps these in textAreaScheme, without a lookup.
    /// </summary>
    public int fontSize;
    public Color fontColor;
    public TextAlign alignment;
    public bool raycastTarget;
    public Vector2 outlineSize;
    public Color outlineColor;
    public Vector2 shadowSize;
    public Color shadowColor;
    public float lineSpacing;
    public int maxLine;
    public float lineHeight;
}

/// <summary>
/// PelkoThemeData has no list for this kind, so a theme carries it in customScheme or inside
/// another style, as DialogTheme does with its close icon.
/// </summary>
public sealed class PelkoIconStyle : IUIStyle
{
    public string id = "";
    public Color imageColor = Color.White;
    public string imagePath = "";
    public float width;
    public float height;
    public bool raycastTarget;
}

public sealed class PelkoContainerStyle : IUIStyle
{
    public string id = "";
    public Color backgroundColor;
}

/// <summary>What lies behind a button in one of its states.</summary>
public sealed class ButtonDecorator
{
    public string backgroundImagePath = "";
    public Color backgroundColor;
}

/// <summary>
/// Each state has its own decorator from the start, so setting one state leaves the other two at
/// their defaults and no state is null unless it is set so.
/// </summary>
public sealed class PelkoButtonStyle : IUIStyle
{
    public string id = "";
    public ButtonDecorator activeDecorator = new();
    public ButtonDecorator inactiveDecorator = new();
    public ButtonDecorator pressedDecorator = new();
}

/// <summary>
/// Found only through customScheme, since PelkoThemeData has no list for it. Unlike the fields of
/// PelkoColorScheme, both colours have visible defaults.
/// </summary>
public sealed class PelkoColorStyle : IUIStyle
{
    public string id = "";
    public Color color = Color.Black;
    public Color primaryColor = Color.White;
}

public sealed class PelkoColorScheme : IUIStyle
{
    public Color primaryColor;
    public Color secondaryColor;

    /// <summary>Of what stands first: titles, values, icons.</summary>
    public Color primaryContentColor;

    /// <summary>Of what explains it.</summary>
    public Color secondaryContentColor;
    public Color backgroundColor;
}

/// <summary>
/// The pictures stay null until a theme gives them, so whoever reads one must be ready for none.
/// </summary>
public sealed class PelkoIconScheme : IUIStyle
{
    public Sprite? switchOn;
    public Sprite? switchOff;
    public Sprite? closeIcon;
    public Sprite? backIcon;
}

public sealed class PelkoFontScheme : IUIStyle
{
    public PelkoFontFamily? fontFamily;
}

/// <summary>
/// Carries the path of its own font, which PelkoTextStyle lacks. It has no defaults for size and
/// colours, so a size left out is 0, not 14.
/// </summary>
public sealed class PelkoTextExtensionStyle : IUIStyle
{
    public string id = "";
    public string fontPath = "";
    public int fontSize;
    public Color fontColor;
    public TextAlign alignment;
    public bool raycastTarget;
    public Vector2 outlineSize;
    public Color outlineColor;
    public Vector2 shadowSize;
    public Color shadowColor;
}

/// <summary>
/// PelkoThemeData has no field for this, so it travels in customScheme and comes back from
/// GetCustomScheme with this type. That call doesn't look at ids; with several dialog looks the
/// caller must choose.
/// </summary>
public sealed class DialogTheme : IUIStyle
{
    public string id = "";
    public PelkoIconStyle closeIconStyle = new();
}

/// <summary>The rows of settings pages.</summary>
public sealed class TileTheme : IUIStyle
{
    public string styleCode = "";
    public Color backgroundColor;
    public Color primaryContentColor;
    public Color secondaryContentColor;
    public Color entranceValueColor;
    public Color dividerColor;
    public Color leadingIconColor;
    public Sprite? dividerImage;

    /// <summary>Whether icons take <see cref="leadingIconColor"/> instead of their own colours.</summary>
    public bool useLeadingColor;
    public string fontName = "";
}

public sealed class NavigationBarTheme : IUIStyle
{
    public Sprite? background;
    public Sprite? selectedBackground;
    public Sprite? itemDivider;
}

public sealed class RatingTheme : IUIStyle
{
    public Sprite? ratingContentBackground;
    public Sprite? ratingStep1ImageSource;
    public Sprite? thankYouImageSource;
    public Sprite? ratingStarsFull;
    public Sprite? ratingStarsEmpty;
    public Color normalTextColor;
    public Color backgroundColor;
    public Color editorBarBackgroundColor;
    public Color editorHintColor;
    public Color editorTextColor;
    public string step2EmojisThankYouSource = "";
    public string step2EmojisSorrySource = "";
    public string buttonStylesCode = "";

    /// <summary>Of what dims the screen behind the popup.</summary>
    public Color barrierColor;
    public string rootImageSource = "";
    public string inputImageSource = "";
}
