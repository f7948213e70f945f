namespace Pelko.UI;

/// <summary>Asks a question that has two answers.</summary>
public sealed class AlertDialogBuilder() : PopupBuilder<AlertDialogBuilder, AlertDialogView, AlertDialogProps, AlertDialogResult>("dialog", AlertDialogResult.Ignore)
{
    protected override void Init(AlertDialogView view, AlertDialogProps props) =>
        view.Init(props, () => Answer(AlertDialogResult.Negative), () => Answer(AlertDialogResult.Positive), Ignore);
}

/// <summary>Of the buttons that answer, the secondary one says yes and the primary one no.</summary>
public sealed class AlertDialogView : DialogBase
{
    public void Init(AlertDialogProps props, Action onNegativeButtonClicked, Action onPositiveButtonClicked, Action onCloseClicked)
    {
        OnClick(onNegativeButtonClicked, onPositiveButtonClicked, onCloseClicked);
        Init(props.titleProps, props.summaryProps, props.positiveProps, props.negativeProps);
    }
}
