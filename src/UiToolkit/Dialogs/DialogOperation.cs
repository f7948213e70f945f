using Engine;

namespace Pelko.UI;

/// <summary>The buttons of a dialog.</summary>
public interface IDialogOperation
{
    void Init(PelkoButtonProps? primary, PelkoButtonProps? secondary);

    void Refresh();
}

/// <summary>A dialog's buttons as its template arranges them. One that is given no caption is not seen.</summary>
public abstract class DialogOperationBase : PelkoUIBase, IDialogOperation
{
    public PelkoButton? primaryButton, secondaryButton;

    public void Init(PelkoButtonProps? primary, PelkoButtonProps? secondary)
    {
        InitPrimaryButton(primary);
        InitSecondaryButton(secondary);
    }

    public void InitPrimaryButton(PelkoButtonProps? props) => Init(primaryButton, props);

    public void InitSecondaryButton(PelkoButtonProps? props) => Init(secondaryButton, props);

    public void Refresh()
    {
        UpdateRtl();
        Refresh(primaryButton);
        Refresh(secondaryButton);
        rectFrame.Rebuild();
    }

    /// <summary>Turns the order round for languages that are read from the right, and leaves it so.</summary>
    public virtual void UpdateRtl() => Get<LineLayout>()?.reversed |= PelkoUIRoot.Instance.IsRtl;

    /// <returns>Whether the button is seen.</returns>
    internal static bool Init(PelkoButton? button, PelkoButtonProps? props)
    {
        bool isSeen = !string.IsNullOrEmpty(props?.actionKey);
        button?.Init(props);
        button?.Node.Active = isSeen;
        return isSeen;
    }

    internal static void Refresh(PelkoButton? button)
    {
        button?.SetRtl(PelkoUIRoot.Instance.IsRtl);
        button?.Refresh();
    }
}

public sealed class DialogOperation : DialogOperationBase;

public sealed class DialogHorizontalOperation : DialogOperationBase;

/// <summary>Keeps its order in every language.</summary>
public sealed class DialogVerticalOperation : DialogOperationBase
{
    public override void UpdateRtl()
    {
    }
}

/// <summary>For a single button.</summary>
public sealed class DialogSimpleOperation : DialogOperationBase;
