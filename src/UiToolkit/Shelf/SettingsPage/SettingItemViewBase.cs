using Engine;

namespace Pelko.UI;

/// <summary>A row in a tile of settings. It looks as theme and language want it when it is made.</summary>
public abstract class SettingItemViewBase : PelkoUIBase
{
    /// <summary>Between this row and the next.</summary>
    [At("divider")] public Image divider = null!;

    protected override void OnWake()
    {
        if (PelkoTheme.Instance.Current is { } theme)
            ApplyStyle(theme);
    }

    protected virtual void ApplyStyle(PelkoThemeData theme) => (divider.Sprite, divider.Color) = (theme.tileTheme.dividerImage, theme.tileTheme.dividerColor);
}

/// <summary>Says what it is about, with an icon, a title, a line that explains it and a value, and ends in what a tap changes or where it leads.</summary>
public abstract class SettingRow : SettingItemViewBase
{
    [At(".")] public ItemTouchFeedback button = null!;
    [At("line")] public FlexibleRow line = null!;
    [At("line/icon")] public Image leadingIcon = null!;
    [At("line/info/title")] public Text titleText = null!;
    [At("line/info/summary")] public Text summaryText = null!;
    [At("line/value")] public Text valueText = null!;

    protected override void ApplyStyle(PelkoThemeData theme)
    {
        base.ApplyStyle(theme);
        var look = theme.tileTheme;
        (titleText.Color, summaryText.Color, valueText.Color) = (look.primaryContentColor, look.secondaryContentColor, look.entranceValueColor);
        if (look.useLeadingColor)
            leadingIcon.Color = look.leadingIconColor;
        SetRtl(line.IsRtl);
    }

    /// <summary>Lays this row out from the right or from the left, whatever the language.</summary>
    public virtual void SetRtl(bool isRtl)
    {
        line.IsRtl = isRtl;
        titleText.Align = summaryText.Align = isRtl ? TextAlign.Right : TextAlign.Left;
    }

    /// <summary>Leaves out what is null or empty.</summary>
    protected void Show(string? title, string? summary, string? leading, string? value = null)
    {
        Show(titleText, title);
        Show(summaryText, summary);
        Show(valueText, value);
        Show(leadingIcon, leadingIcon.Node, leading);
        line.LayoutChildren();
    }

    /// <param name="part">Is hidden when there is no such icon.</param>
    protected static void Show(Image icon, Node part, string? path)
    {
        icon.Sprite = PelkoApp.LoadSprite(path ?? "");
        part.Active = icon.Sprite is not null;
    }

    static void Show(Text text, string? content)
    {
        text.Value = content ?? "";
        text.Node.Active = text.Value != "";
    }
}
