using Engine;

namespace Pelko.UI;

/// <summary>A tile of rows with a heading over it, as high as those that are shown.</summary>
public class GroupSettingItemView : PelkoUIBase
{
    /// <summary>All of it.</summary>
    [At("content")] public Node content = null!;
    [At("content/title")] public Text titleText = null!;
    [At("content/items")] public Image background = null!;

    /// <summary>Holds the rows.</summary>
    public Node ItemLayout => background.Node;

    /// <param name="title">As it is, without translation; none leaves the heading out.</param>
    public void SetTitle(string? title)
    {
        titleText.Value = title ?? "";
        titleText.Node.Active = titleText.Value != "";
    }

    /// <summary>Whether lines part the rows.</summary>
    protected virtual bool HasDividers => true;

    /// <summary>Call it when rows have come, gone or been hidden.</summary>
    public void UpdateLayout()
    {
        var last = ItemLayout.Children.LastOrDefault(static row => row.Active);
        foreach (var row in ItemLayout.Children)
            row.Get<SettingItemViewBase>()?.divider.Node.Active = HasDividers && row != last;
        content.Active = last is not null;
    }

    protected override void OnWake()
    {
        if (PelkoTheme.Instance.Current is not { tileTheme: var look })
            return;
        (background.Color, titleText.Color) = (look.backgroundColor, look.secondaryContentColor);
        titleText.Align = PelkoUIRoot.Instance.IsRtl ? TextAlign.Right : TextAlign.Left;
    }
}
