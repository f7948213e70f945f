using Engine;

namespace TQ;

/// <summary>What is written over the game while somebody wants to see it. Nothing of it exists before it is first visible.</summary>
public abstract class OverlayView<T> : Component where T : OverlayView<T>, new()
{
    static readonly Static<T> _instance = new();

    public static bool Visible
    {
        get => _instance.Value is { Node.Active: true };
        set
        {
            if (value && !_instance.Value.IsAlive())
                _instance.Value = OverlayText.Open($"[{typeof(T).Name}]").Node.Add<T>();
            if (_instance.Value.IsAlive())
                _instance.Value.Node.Active = value;
        }
    }

    protected OverlayText Text { get; private set; } = null!;

    protected override void OnWake() => Text = Get<OverlayText>()!;
}
