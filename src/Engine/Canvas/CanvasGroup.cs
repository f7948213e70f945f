namespace Engine;

/// <summary>
/// Fades and switches everything below it together, in the world too. It fades as one picture: what lies behind a part does not
/// show through that part.
/// </summary>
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
        set => Set(ref alpha, Math.Clamp(value, 0, 1));
    }

    /// <summary>The next group above. Set by the drawing order.</summary>
    internal CanvasGroup? Above { get; set; }

    /// <summary>Whether its things are painted on a layer of their own now, which fades in their place.</summary>
    internal bool HasLayer { get; set; }

    /// <summary>What a thing in this group has to fade by itself.</summary>
    internal float Fade => (HasLayer ? 1 : alpha) * (Above?.Fade ?? 1);

    /// <summary>The topmost group from here up that fades and has no layer yet.</summary>
    internal CanvasGroup? TopFading => Above?.TopFading ?? (alpha < 1 && !HasLayer ? this : null);

    protected internal override void OnWake() => alpha = Math.Clamp(alpha, 0, 1);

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
