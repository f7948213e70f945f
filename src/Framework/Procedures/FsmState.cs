namespace TQ;

/// <summary>
/// A state of a <see cref="Fsm{T}"/>. There is one object for each type: it keeps its fields from one visit to the next.
/// </summary>
public abstract class FsmState<T>
{
    public Fsm<T> CurrFsm { get; internal set; } = null!;

    /// <summary>The state is current already.</summary>
    protected internal virtual void OnEnter(object?[] args) { }

    /// <summary>Every frame while current.</summary>
    protected internal virtual void OnUpdate() { }

    /// <summary>The state is still current.</summary>
    protected internal virtual void OnLeave() { }

    /// <summary>Once, when the machine ends, whether current or not.</summary>
    protected internal virtual void OnDestroy() { }
}
