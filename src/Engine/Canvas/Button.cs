namespace Engine;

/// <summary>Answers clicks on the graphics of its node and below. The listeners of a click are isolated from each other.</summary>
public sealed class Button : Component, IPointerClick
{
    public bool interactable = true;
    Action? _listeners;

    /// <summary>Whether it takes clicks, with all groups above it.</summary>
    public bool IsInteractable => interactable && IsActive && CanvasGroup.LetsAnswer(Node);

    public void AddListener(Action clicked) => _listeners += clicked;

    public void RemoveAllListeners() => _listeners = null;

    /// <summary>Clicks from code, as a finger would.</summary>
    public void Click()
    {
        if (IsInteractable)
            Isolated.Raise(_listeners);
    }

    protected internal override void OnWake()
    {
        if (Get<Graphic>() is { } graphic)
            graphic.takesTouches = true;
    }

    void IPointerClick.OnPointerClick(PointerEvent e) => Click();
}
