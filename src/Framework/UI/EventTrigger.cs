using Engine;

namespace TQ;

/// <summary>
/// Calls listeners for one kind of touch on its node, and lets the next component there have it too. See
/// <see cref="Utility.UIButton.AddEventTriggerListener{T}"/>.
/// </summary>
public abstract class EventTrigger : Component, IAskedFirst
{
    public event Action? Triggered;

    protected void Raise() => Isolated.Raise(Triggered);

    protected void Raise<T>(Action<T> passOn) where T : class
    {
        Raise();
        if (FindNext<T>() is { } next)
            passOn(next);
    }

    /// <summary>The triggers after this one come first, then everything else.</summary>
    protected T? FindNext<T>() where T : class =>
        Node.Components.SkipWhile(other => other != this).Skip(1).Where(static other => other is EventTrigger)
            .Concat(Node.Components.Where(static other => other is not EventTrigger))
            .FirstOrDefault(static other => other is T && other.IsActive) as T;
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

/// <summary>All that belongs to a drag goes to one component, so each of these takes and passes on the whole of it.</summary>
public abstract class DragTriggerBase : EventTrigger, IDragPrepare, IDragBegin, IDrag, IDragEnd
{
    public void OnDragPrepare(PointerEvent e) => (FindNext<IDrag>() as IDragPrepare)?.OnDragPrepare(e);

    public virtual void OnDragBegin(PointerEvent e) => (FindNext<IDrag>() as IDragBegin)?.OnDragBegin(e);

    public virtual void OnDrag(PointerEvent e) => FindNext<IDrag>()?.OnDrag(e);

    public virtual void OnDragEnd(PointerEvent e) => (FindNext<IDrag>() as IDragEnd)?.OnDragEnd(e);
}

public sealed class DragBeginTrigger : DragTriggerBase
{
    public override void OnDragBegin(PointerEvent e)
    {
        Raise();
        base.OnDragBegin(e);
    }
}

public sealed class DragTrigger : DragTriggerBase
{
    public override void OnDrag(PointerEvent e)
    {
        Raise();
        base.OnDrag(e);
    }
}

public sealed class DragEndTrigger : DragTriggerBase
{
    public override void OnDragEnd(PointerEvent e)
    {
        Raise();
        base.OnDragEnd(e);
    }
}

public sealed class WheelTrigger : EventTrigger, IWheel
{
    public void OnWheel(float notches) => Raise<IWheel>(next => next.OnWheel(notches));
}

public sealed class PointerClickTrigger : EventTrigger, IPointerClick
{
    public void OnPointerClick(PointerEvent e) => Raise<IPointerClick>(next => next.OnPointerClick(e));
}
