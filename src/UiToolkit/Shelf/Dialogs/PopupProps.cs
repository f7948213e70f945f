namespace Pelko.UI;

/// <summary>What a popup is made from.</summary>
/// <param name="path">The address of its template. A host may have one of its own.</param>
public abstract class PopupProps(string path)
{
    public string path = path;
}

public sealed class AlertDialogProps() : PopupProps("ui/alert_dialog")
{
    public AutoSizeTextProps? titleProps;
    public AutoSizeTextProps? summaryProps;
    public PelkoButtonProps? positiveProps;
    public PelkoButtonProps? negativeProps;
}

public sealed class StandardDialogProps() : PopupProps("ui/standard_dialog")
{
    public AutoSizeTextProps? titleProps;
    public AutoSizeTextProps? subTitleProps;
    public AutoSizeTextProps? summaryProps;
    public PelkoButtonProps? primaryProps;
    public PelkoButtonProps? secondaryProps;
}
