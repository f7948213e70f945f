namespace Engine;

/// <summary>A switch that a click turns; one of two nodes is shown.</summary>
public sealed class Toggle : Component, IPointerClick
{
    public bool interactable = true;
    public bool isOn;
    [Optional] public Node? on;
    [Optional] public Node? off;

    /// <summary>Comes after every change, also one from code.</summary>
    public event Action<bool>? Changed;

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value)
                return;
            isOn = value;
            Show();
            Isolated.Raise(Changed, value);
        }
    }

    protected internal override void OnWake() => Show();

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (interactable && CanvasGroup.LetsAnswer(Node))
            IsOn = !IsOn;
    }

    void Show()
    {
        if (on.IsAlive())
            on.Active = isOn;
        if (off.IsAlive())
            off.Active = !isOn;
    }
}
