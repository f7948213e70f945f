using Engine;
using Pelko.UI.Design;

namespace Pelko.UI;

/// <param name="TitleColor">Of the icon too; null for the theme's.</param>
/// <param name="SubPage">Whether the bar's button leads back, where reading begins, instead of closing the page at the other end.</param>
/// <param name="ActionIcon">Null for the theme's.</param>
public sealed record SettingAppBarSpec(
    string Title, Color? TitleColor = null, string BackgroundImg = "", string DividerIcon = "", bool SubPage = false, Sprite? ActionIcon = null);

/// <summary>The title of a <see cref="SettingPage"/>, and the way out.</summary>
public sealed class TopAppBar : PelkoUIBase
{
    [At(".")] public Image background = null!;

    /// <summary>The bar itself, without the status bar above it.</summary>
    [At("container")] public Rect container = null!;
    [At("container/title")] public Text txtTitle = null!;
    [At("container/actions")] public FlexibleRow actionRow = null!;
    [At("container/actions/action")] public Button btnAction = null!;
    [At("container/actions/action/icon")] public Image actionIcon = null!;
    [At("divider")] public Rect dividerContainer = null!;
    [At("divider/image")] public Image divider = null!;

    public Action? OnTap { get; set; }

    public void Init(SettingAppBarSpec spec)
    {
        var theme = PelkoTheme.Instance.Current;
        txtTitle.Value = spec.Title;
        txtTitle.Color = actionIcon.Color = spec.TitleColor ?? theme?.colorScheme.primaryContentColor ?? Color.White;
        background.Enabled = PelkoApp.SetIconToImage(spec.BackgroundImg, background);
        dividerContainer.Node.Active = PelkoApp.SetIconToImage(spec.DividerIcon, divider);
        divider.Color = theme?.tileTheme.dividerColor ?? Color.White;
        actionIcon.Sprite = spec.ActionIcon ?? (spec.SubPage ? theme?.iconScheme.backIcon : theme?.iconScheme.closeIcon);
        PelkoUIRoot.Turn(actionIcon.Node, PelkoUIRoot.Instance.IsRtl);
        actionRow.mainAxisAlignment = spec.SubPage ? MainAxisAlignment.Start : MainAxisAlignment.End;
    }

    public void SetMeasures(SettingPageDesignSpec measures)
    {
        container.AnchoredPosition = new(0, -measures.StatusBarHeight);
        container.SetSize(container.Width, measures.AppBarHeight);
        dividerContainer.SetSize(dividerContainer.Width, measures.AppBarDividerHeight);
        float line = dividerContainer.Node.Active ? measures.AppBarDividerHeight : 0;
        rectFrame.SetSize(rectFrame.Width, measures.StatusBarHeight + measures.AppBarHeight + line);
    }

    protected override void OnWake() => btnAction.AddListener(() => OnTap?.Invoke());
}
