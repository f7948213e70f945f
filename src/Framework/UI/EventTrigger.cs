using Engine;

namespace TQ;

/// <summary>
/// Calls listeners for one kind of touch on its node, and lets the next component there have it too. See
/// <see cref="Utility.UIButton.AddEventTriggerListener{T}"/>.
/// </summary>
public abstract class EventTrigger : Component
{
    public event Action? Triggered;

    protected void Raise() => Isolated.Raise(Triggered);

    protected void Raise<T>(Action<T> passOn) where T : class
    {
        Raise();
        if (Node.Components.FirstOrDefault(other => other is T && other != this && other.IsActive) is T next)
            passOn(next);
    }
}

public sealed class PointerDownTrigger : EventTrigger, IPointerDown
{
    public void OnPointerDown(PointerEvent e) => Raise<IPointerDown>(next => next.OnPointerDown(e));
}

public sealed class PointerUpTrigger : EventTrigger, IPointerUp
{
    public void OnPointerUp(PointerEvent e) => Raise<IPointerUp>(next => next.OnPointerUp(e));
}

public sealed class PointerExitTrigger : EventTrigger, IPointerExit
{
    public void OnPointerExit(PointerEvent e) => Raise<IPointerExit>(next => next.OnPointerExit(e));
}

public sealed class DragTrigger : EventTrigger, IDrag
{
    public void OnDrag(PointerEvent e) => Raise<IDrag>(next => next.OnDrag(e));
}

public sealed class WheelTrigger : EventTrigger, IWheel
{
    public void OnWheel(float notches) => Raise<IWheel>(next => next.OnWheel(notches));
}

/// <summary>Hears the clicks of the button on its node, which it adds when there is none.</summary>
public sealed class PointerClickTrigger : EventTrigger
{
    protected override void OnWake() => (Get<Button>() ?? Node.Add<Button>()).AddListener(Raise);
}
