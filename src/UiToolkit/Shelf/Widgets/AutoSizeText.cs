using System.Numerics;
using Engine;

namespace Pelko.UI;

public sealed class AutoSizeTextProps
{
    public string textContentKey = "";
}

/// <summary>
/// A translated text that grows line by line, and its widget with it, up to <see cref="maxLine"/>; a longer one shrinks. Where
/// <see cref="PelkoUIBase.styleCode"/> names a text style of the theme, it has that one's colour.
/// </summary>
public sealed class AutoSizeText : PelkoUIBase
{
    /// <summary>A longer text is not shrunk any further.</summary>
    const float LeastFontSize = 10;

    const float Tolerance = 0.5f;

    /// <summary>With a <see cref="ContentSize"/> and a <see cref="FontFamilyAdapter"/>.</summary>
    [At("text")] public Text text = null!;
    [Optional] public string textContentKey = "";
    public TextAlign alignment = TextAlign.TopLeft;
    public Color fontColor = Color.Clear;
    public int fontSize;
    public float lineSpacing;
    public int maxLine;

    /// <summary>How much higher the widget becomes with each line.</summary>
    public float lineHeight;
    public FontWeight fontWeight;
    public bool enableShadow;
    public Color shadowColor = Color.Black.WithAlpha(0.5f);
    public Vector2 shadowDistance = new(1, -1);
    public bool enableOutline;
    public Color outlineColor = Color.Black;
    public Vector2 outlineDistance = new(1, -1);

    bool _isInitialized;

    /// <summary>The widget's size after the last layout.</summary>
    public float CalculatedWidth { get; private set; }

    /// <inheritdoc cref="CalculatedWidth"/>
    public float CalculatedHeight { get; private set; }

    /// <summary>From now on the text is laid out only by <see cref="Refresh"/> and the like.</summary>
    public void Init(AutoSizeTextProps? props = null)
    {
        _isInitialized = true;
        textContentKey = props?.textContentKey ?? textContentKey;
    }

    public void Refresh()
    {
        LayOut();
        if (!text.IsAlive())
            return;
        ShowShadow();
        text.outline = enableOutline ? 2 * MathF.Max(MathF.Abs(outlineDistance.X), MathF.Abs(outlineDistance.Y)) : 0;
        text.outlineColor = outlineColor;
    }

    public void SetTextColor(Color color)
    {
        fontColor = color;
        Refresh();
    }

    public void ApplyStyle(AutoSizeTextStyle look)
    {
        if (text.IsAlive())
            text.takesTouches = look.raycastTarget;
        (fontSize, fontColor, alignment) = (look.fontSize, look.fontColor, look.alignment);
        (lineSpacing, maxLine, lineHeight) = (look.lineSpacing, look.maxLine, look.lineHeight);
        LayOut();
    }

    protected override void OnWake()
    {
        if (styleCode != "" && PelkoTheme.FindStyle(styleCode, static (theme, id) => theme.GetTextStyle(id)) is { } style)
            fontColor = style.fontColor;
    }

    protected override void OnStart()
    {
        if (!_isInitialized)
            Refresh();
    }

    void LayOut()
    {
        if (!text.IsAlive())
            return;
        var frame = text.Node.Rect!;
        (text.align, text.lineSpacing, text.leastSize) = (alignment, lineSpacing, 0);
        (text.Color, text.Size) = (fontColor, fontSize);
        text.Get<FontFamilyAdapter>()?.SetFontWeight(fontWeight);
        text.Value = "TEXT";
        float line = text.PreferredSize.Y * lineSpacing;
        text.Value = PelkoApp.GetText(textContentKey) ?? "";
        float height = text.GetSize(frame.Width).Y;
        bool isTooLong = height > line * Math.Max(maxLine, 1) + Tolerance;
        if (isTooLong)
        {
            text.leastSize = LeastFontSize;
            frame.SetSize(frame.Width, line * maxLine);
        }
        text.Get<ContentSize>()?.vertical = !isTooLong;
        frame.Rebuild();
        rectFrame.SetSize(rectFrame.Width, lineHeight * Math.Min(CountLines(height / line), maxLine));
        (CalculatedWidth, CalculatedHeight) = (rectFrame.Width, rectFrame.Height);
    }

    /// <param name="lines">How many the wrapped text is high.</param>
    int CountLines(float lines)
    {
        float width = text.PreferredSize.X, room = rectFrame.Width;
        return width <= 0 ? 0 : Math.Max(room > 0 ? (int)MathF.Ceiling(width / room) : 1, (int)MathF.Round(lines));
    }

    void ShowShadow()
    {
        var shadow = text.Get<Shadow>();
        if (!enableShadow)
        {
            shadow?.Destroy();
            return;
        }
        shadow ??= text.Node.Add<Shadow>();
        (shadow.Enabled, shadow.Color, shadow.Distance) = (true, shadowColor, shadowDistance);
    }
}
