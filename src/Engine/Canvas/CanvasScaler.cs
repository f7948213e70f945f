using System.Numerics;

namespace Engine;

/// <summary>Sets how many units a root canvas has: those of the reference size along its width, its height, or between.</summary>
public sealed class CanvasScaler : Component
{
    public Vector2 reference = new(1080, 1920);

    /// <summary>0 keeps the reference width, 1 its height.</summary>
    public float match;

    /// <summary>Changes <see cref="match"/> with everything laid out anew.</summary>
    public float Match
    {
        get => match;
        set
        {
            if (match == value)
                return;
            match = value;
            Apply();
        }
    }

    protected internal override void OnEnable() => Apply();

    internal float GetFactor(Vector2 screen)
    {
        var factors = screen / reference;
        return MathF.Pow(factors.X, 1 - match) * MathF.Pow(factors.Y, match);
    }

    void Apply()
    {
        Node.Rect?.ForgetSize();
        Node.Get<Canvas>()?.FitCamera();
    }
}
