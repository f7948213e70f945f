using Engine;

namespace TQ;

/// <summary>Lies beside the root canvas' scaler: phones keep the design's width, clearly wider screens its height.</summary>
public class ReferenceResolution : Component
{
    /// <summary>How much wider than the design a screen may be, as a difference of the two scales.</summary>
    const float Tolerance = 0.23f;

    public float designWidth = 1080;
    public float designHeight = 1920;

    protected override void OnWake()
    {
        if (Get<CanvasScaler>() is { } scaler)
            scaler.Match = GetMatch(Screen.Width, Screen.Height);
    }

    /// <returns>0 to keep the width, 1 to keep the height.</returns>
    public virtual float GetMatch(float width, float height)
    {
        float w = width / designWidth, h = height / designHeight;
        return MathF.Abs(MathF.Min(w, h) - w) < Tolerance ? 0 : 1;
    }
}
