using System.Numerics;
using Engine;
using TQ;

namespace QXGame;

/// <summary>The canvas between board and interface, with the tap cursor on it.</summary>
public sealed class LevelPlayHelp : SceneSingleton<LevelPlayHelp>
{
    [Optional] public LevelCursor? cursor;

    /// <inheritdoc cref="LevelCursor.ShowAt"/>
    public void ShowCursor(Vector2 screenPos, float range) => cursor?.ShowAt(screenPos, range);

    public void HideCursor() => cursor?.Hide();

    protected override void OnStart()
    {
        if (Get<Canvas>() is { } canvas)
            canvas.Camera = App.UI.GetUICamera();
    }
}
