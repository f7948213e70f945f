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

    public Vector2 Start { get; internal set; }

    public bool IsDragging { get; internal set; }
}

// Handlers on components: the event goes to the hit graphic's node, else to the nearest one above that handles it.
public interface IPointerDown { void OnPointerDown(PointerEvent e); }

public interface IPointerUp { void OnPointerUp(PointerEvent e); }

/// <summary>Down and up on the same node, without a drag between.</summary>
public interface IPointerClick { void OnPointerClick(PointerEvent e); }

public interface IPointerExit { void OnPointerExit(PointerEvent e); }

/// <summary>Before it is known whether the touch becomes a drag.</summary>
public interface IDragPrepare { void OnDragPrepare(PointerEvent e); }

public interface IDragBegin { void OnDragBegin(PointerEvent e); }

public interface IDrag { void OnDrag(PointerEvent e); }

public interface IDragEnd { void OnDragEnd(PointerEvent e); }

/// <summary>Hands events on to other nodes.</summary>
public static class Pointers
{
    /// <summary>Runs a handler on the node, or on the nearest one above that has it.</summary>
    /// <returns>Whether anything handled it.</returns>
    public static bool Forward<T>(Node node, Action<T> handle) where T : class => throw new NotImplementedException();
}

/// <summary>Answers clicks. The listeners of a click are isolated from each other.</summary>
public sealed class Button : Component, IPointerClick
{
    public bool interactable = true;

    /// <summary>Whether it takes clicks, with all groups above it.</summary>
    public bool IsInteractable => throw new NotImplementedException();

    public void AddListener(Action clicked) => throw new NotImplementedException();

    public void RemoveListener(Action clicked) => throw new NotImplementedException();

    public void RemoveAllListeners() => throw new NotImplementedException();

    /// <summary>Clicks from code, as a finger would.</summary>
    public void Click() => throw new NotImplementedException();

    void IPointerClick.OnPointerClick(PointerEvent e) => throw new NotImplementedException();
}

/// <summary>A switch that a click turns; one of two nodes is shown.</summary>
public sealed class Toggle : Component, IPointerClick
{
    public bool isOn;
    [Optional] public Node? on;
    [Optional] public Node? off;

    public event Action<bool>? Changed;

    public bool IsOn { get => isOn; set => throw new NotImplementedException(); }

    void IPointerClick.OnPointerClick(PointerEvent e) => Changed?.Invoke(isOn);
}

/// <summary>Shows a value from 0 to 1 by the width of its fill; players can drag it unless it is display only.</summary>
public sealed class Slider : Component
{
    public float value;
    public bool displayOnly;
    [Optional] public Rect? fill;
    [Optional] public Rect? handle;

    public event Action<float>? Changed;

    public float Value { get => value; set => Changed?.Invoke(value); }
}

/// <summary>Lets the player move a content that is larger than the view, with the wheel too. It glides on and gives softly at its ends.</summary>
public sealed class ScrollView : Component
{
    public Rect content = null!;
    [Optional] public Rect? viewport;
    public bool horizontal;
    public bool vertical = true;

    /// <summary>0 shows the content's begin (left, top), 1 its end.</summary>
    public Vector2 Place { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
}
