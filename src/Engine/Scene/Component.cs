namespace Engine;

/// <summary>A field that a template or settings file sets although it is not public.</summary>
[AttributeUsage(AttributeTargets.Field)]
public class AuthoredAttribute : Attribute;

/// <summary>
/// An authored field that knows its place: where a template doesn't set it, it holds the node or component at this path below
/// the component's own node. In a component that code adds it stays empty.
/// </summary>
/// <param name="paths">Such as "root/btn_close", or "." for the own node; several for a list.</param>
public sealed class AtAttribute(params string[] paths) : AuthoredAttribute
{
    /// <summary>What a template would write to set the field so.</summary>
    internal string Reference => string.Join(", ", paths.Select(static path => $"@./{path}"));
}

/// <summary>A public field that a template may leave out.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class OptionalAttribute : Attribute;

/// <summary>
/// A piece of behaviour on a node. Callbacks come on the main thread; one that throws is logged and ends itself alone.
/// Wake and enable run before the call that adds or activates the component returns; start runs later, before the first
/// frame that shows it is drawn, parents before children.
/// </summary>
public abstract class Component
{
    internal bool awake, takesPart, started, startQueued, updateListed, lateListed, dead;
    [Authored] bool enabled = true;

    /// <summary>The node this component hangs on. Set before any callback.</summary>
    public Node Node { get; internal set; } = null!;

    /// <summary>Own switch, apart from the node's. Enable and disable callbacks run before the change returns.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            enabled = value;
            Switched();
        }
    }

    /// <summary>Whether the component takes part: alive and enabled, on a node that is active with all its parents.</summary>
    public bool IsActive => takesPart && !IsDead;

    internal bool IsDead => dead || Node is { IsDead: true };

    /// <summary>The component of this type on the same node, or null.</summary>
    public T? Get<T>() where T : class => Node.Get<T>();

    /// <summary>Its own switch has changed, be the node active or not.</summary>
    internal virtual void Switched() => Node?.stage.Lives.Refresh(this);

    /// <summary>Sets a field that can be seen. Another value than before asks for a new picture.</summary>
    /// <returns>Whether the value is another.</returns>
    internal bool Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return false;
        field = value;
        Node?.stage.Invalidate();
        return true;
    }

    /// <summary>Sets a field that decides what is drawn where.</summary>
    internal void SetOrder<T>(ref T field, T value)
    {
        if (Set(ref field, value))
            Node?.stage.OrderChanged();
    }

    /// <summary>Takes the component off its node at the end of the frame.</summary>
    public void Destroy() => Node.stage.Lives.Doom(this);

    /// <summary>Once, before anything else, when the node first is active.</summary>
    protected internal virtual void OnWake() { }

    /// <summary>Each time the component begins to take part.</summary>
    protected internal virtual void OnEnable() { }

    /// <summary>Once, before the first frame in which the component takes part.</summary>
    protected internal virtual void OnStart() { }

    /// <summary>Every frame.</summary>
    protected internal virtual void OnUpdate() { }

    /// <summary>Every frame, after all updates and tweens.</summary>
    protected internal virtual void OnLateUpdate() { }

    /// <summary>Each time the component stops taking part.</summary>
    protected internal virtual void OnDisable() { }

    /// <summary>Once, at the end; only if it woke before.</summary>
    protected internal virtual void OnDestroy() { }

    /// <summary>On a copy of a live component, before it wakes: its authored fields are set, anything else is to be taken over here.</summary>
    protected internal virtual void OnCloned(Component original) { }

    /// <summary>The program is set aside or interrupted (true), or taken up again (false). Save here: nothing may follow.</summary>
    protected internal virtual void OnPause(bool paused) { }

    /// <summary>The window got (true) or lost the focus.</summary>
    protected internal virtual void OnFocus(bool focused) { }

    /// <summary>The program is about to end, before the destroy callbacks.</summary>
    protected internal virtual void OnQuit() { }
}

/// <summary>Answers whether a node or component still exists, for null and destroyed ones alike.</summary>
public static class Existence
{
    public static bool IsAlive([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this Node? node) => node is { IsDead: false };

    public static bool IsAlive([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this Component? component) => component is { IsDead: false };
}
