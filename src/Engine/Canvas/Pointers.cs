using System.Numerics;

namespace Engine;

/// <summary>A touch as the canvas sees it. One object follows a finger from down to up.</summary>
public sealed class PointerEvent
{
    public int Finger { get; internal set; }

    /// <summary>Virtual pixels from the bottom left.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>Movement since the event before.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>Where the finger went down.</summary>
    public Vector2 Start { get; internal set; }

    public bool IsDragging { get; internal set; }
}

/// <summary>
/// A finger goes down. Like all events here it comes to components: on the node of the graphic that was hit, else on the nearest
/// one above that handles it.
/// </summary>
public interface IPointerDown { void OnPointerDown(PointerEvent e); }

/// <summary>Comes for every down, also when the finger has left; before a drag begins for another node.</summary>
public interface IPointerUp { void OnPointerUp(PointerEvent e); }

/// <summary>Down and up on the same node, without a drag between.</summary>
public interface IPointerClick { void OnPointerClick(PointerEvent e); }

/// <summary>The pressed finger has left the rectangle; it may come back and leave again.</summary>
public interface IPointerExit { void OnPointerExit(PointerEvent e); }

/// <summary>Before it is known whether the touch becomes a drag. Comes to what handles <see cref="IDrag"/>.</summary>
public interface IDragPrepare { void OnDragPrepare(PointerEvent e); }

/// <summary>Comes to what handles <see cref="IDrag"/>, before the first drag.</summary>
public interface IDragBegin { void OnDragBegin(PointerEvent e); }

public interface IDrag { void OnDrag(PointerEvent e); }

/// <summary>Comes to what handles <see cref="IDrag"/>, after the last drag.</summary>
public interface IDragEnd { void OnDragEnd(PointerEvent e); }

/// <summary>The mouse wheel over a node. Positive notches turn away from the player.</summary>
public interface IWheel { void OnWheel(float notches); }

/// <summary>Events come to this component before the others of its node, to which it may hand them on.</summary>
public interface IAskedFirst;

/// <summary>Hands events on to other nodes.</summary>
public static class Pointers
{
    /// <summary>Runs a handler on the node, or on the nearest one above that has it. A failure is logged.</summary>
    /// <returns>Whether anything handled it.</returns>
    public static bool Forward<T>(Node node, Action<T> handle) where T : class
    {
        if (FindHandler<T>(node) is not { } handler)
            return false;
        Lives.Run((Component)(object)handler, _ => handle(handler));
        return true;
    }

    /// <summary>The nearest active component from the node up that handles this kind of event.</summary>
    internal static T? FindHandler<T>(Node? node) where T : class
    {
        for (; node is not null; node = node.Parent)
        {
            T? found = null;
            foreach (var component in node.components)
            {
                if (component is not T handler || !component.IsActive)
                    continue;
                if (component is IAskedFirst)
                    return handler;
                found ??= handler;
            }
            if (found is not null)
                return found;
        }
        return null;
    }
}
