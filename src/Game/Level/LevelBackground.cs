using Engine;

namespace QXGame;

/// <summary>What lies behind the board.</summary>
public sealed class LevelBackground : Component
{
    public Camera levelCamera = null!;

    public void ApplyColor(Color color) => levelCamera.Background = color;
}
