using Engine;

namespace Pelko.UI;

/// <summary>Tells something, with a way on, perhaps a second one, and one out.</summary>
public sealed class StandardDialogBuilder()
    : PopupBuilder<StandardDialogBuilder, StandardDialogView, StandardDialogProps, StandardDialogResult>("dialog", StandardDialogResult.Ignore)
{
    protected override void Init(StandardDialogView view, StandardDialogProps props) =>
        view.Init(props, () => Answer(StandardDialogResult.Positive), () => Answer(StandardDialogResult.Secondary), Ignore);
}

/// <summary>Has a second title, and another button below the row. What is not given takes no room.</summary>
public sealed class StandardDialogView : DialogBase
{
    /// <summary>How much is free below the last button.</summary>
    const float EndBelowSecondary = 104, EndBelowPrimary = 128;

    [At("panel/subtitle")] public AutoSizeText subTitle = null!;
    [At("panel/before_subtitle")] public Rect subTitleMarginTopGap = null!;
    [At("panel/before_secondary")] public Rect secondaryMarginTopGap = null!;
    [At("panel/end")] public Rect endGap = null!;

    public void Init(StandardDialogProps props, Action onPrimaryButtonClicked, Action onSecondaryButtonClicked, Action onCloseClicked)
    {
        OnClick(onPrimaryButtonClicked, onSecondaryButtonClicked, onCloseClicked);
        Init(props.titleProps, props.summaryProps, props.primaryProps, props.secondaryProps);
        subTitle.Init(props.subTitleProps);
        bool hasSubTitle = !string.IsNullOrEmpty(props.subTitleProps?.textContentKey);
        subTitle.Node.Active = hasSubTitle;
        subTitleMarginTopGap.Node.Active = hasSubTitle;
        bool hasSecondary = DialogOperation.Init(secondaryButton, props.secondaryProps);
        secondaryMarginTopGap.Node.Active = hasSecondary;
        endGap.SetSize(endGap.Width, hasSecondary ? EndBelowSecondary : EndBelowPrimary);
    }

    public override void Refresh()
    {
        subTitle.Refresh();
        DialogOperation.Refresh(secondaryButton);
        base.Refresh();
    }
}
