using System.Drawing;
using System.Numerics;
using Engine;

namespace QXGame;

/// <summary>Shows the board. Scales are the size of one cell on the screen in dp.</summary>
public sealed class LevelCamera : Component
{
    public Camera levCamera = null!;

    float _currentGridScale;

    public float CurrentGridScale
    {
        get => _currentGridScale;
        set
        {
            _currentGridScale = value;
            levCamera.Size = CalculateCameraSizeByGridScaler(value);
        }
    }

    /// <summary>Half the visible height in world units at which a cell has this size.</summary>
    public static float CalculateCameraSizeByGridScaler(float gridScaler) =>
        Screen.Height * 0.5f * GlobalSettings.Instance.LevelSetting.gridSize / (gridScaler * UIUtil.GetScreenDensity());

    /// <summary>The part of the world that is seen and not hidden by the interface.</summary>
    public RectangleF GetSafeViewRect() => levCamera.View;

    /// <summary>Puts the camera before the level, with its entry when asked for.</summary>
    /// <param name="enterDone">Runs once the camera is in place, maybe before this returns.</param>
    public void FocusView(bool playEnter, Action? enterDone)
    {
        var framing = LevelContext.Instance!.Framing;
        levCamera.Node.Position = new Vector3(framing.BoardRect.X + framing.BoardRect.Width / 2, framing.BoardRect.Y + framing.BoardRect.Height / 2, 0);
        CurrentGridScale = framing.MinGridScaler;
        enterDone?.Invoke();
    }
}
