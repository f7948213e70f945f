namespace Engine;

/// <summary>Fades and switches everything below it together.</summary>
public sealed class CanvasGroup : Component
{
    public float alpha = 1;

    /// <summary>Whether buttons below answer.</summary>
    public bool interactable = true;

    /// <summary>Whether anything below takes touches.</summary>
    public bool takesTouches = true;

    /// <summary>From 0 to 1; other values are clamped.</summary>
    public float Alpha
    {
        get => alpha;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (alpha == value)
                return;
            alpha = value;
            Node.stage.Invalidate();
        }
    }

    protected internal override void OnWake() => alpha = Math.Clamp(alpha, 0, 1);

    /// <summary>The product of all groups from the node up.</summary>
    internal static float GetAlpha(Node? node)
    {
        float alpha = 1;
        for (; node is not null; node = node.Parent)
        {
            if (node.Get<CanvasGroup>() is { Enabled: true } group)
                alpha *= group.alpha;
        }
        return alpha;
    }

    /// <summary>Whether all groups from the node up let buttons answer.</summary>
    internal static bool LetsAnswer(Node? node)
    {
        for (; node is not null; node = node.Parent)
        {
            if (node.Get<CanvasGroup>() is { Enabled: true, interactable: false })
                return false;
        }
        return true;
    }
}
