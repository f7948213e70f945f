using System.Drawing;
using System.Numerics;
using Engine;
using Levels;
using TQ;

namespace QXGame;

/// <summary>
/// Shows the board and turns fingers, wheel and trackpad into taps, moves and zooms. Scales are the size of one cell on the
/// screen in dp. The board's middle stands in the middle of what the interface leaves free.
/// </summary>
public sealed partial class LevelCamera : Component
{
    /// <summary>Hangs below this component's node, which alone shakes.</summary>
    public Camera levCamera = null!;

    /// <summary>Shows <see cref="LevelLayers.SceneOverUI"/>; off until somebody needs it.</summary>
    public Camera overUiCamera = null!;

    /// <summary>Shows <see cref="LevelLayers.ScreenShot"/>, and only into pictures.</summary>
    public Camera screenShotCamera = null!;

    /// <summary>Height of the level's picture in pixels.</summary>
    public int screenShotRtSize = 1024;

    RectangleF _safeViewRect;
    float _currentGridScale = 1;
    float _cameraPosOffsetY;

    public float CurrentGridScale
    {
        get => _currentGridScale;
        set
        {
            _currentGridScale = value;
            levCamera.Size = overUiCamera.Size = CalculateCameraSizeByGridScaler(value);
            UpdateCameraPosOffsetY();
            UpdateSafeViewRect();
        }
    }

    /// <summary>How far the camera stands above what it centres on, because the interface hides more at one edge than at the other.</summary>
    public float CameraPosOffsetY
    {
        get => _cameraPosOffsetY;
        set
        {
            if (_cameraPosOffsetY == value)
                return;
            float change = value - _cameraPosOffsetY;
            _cameraPosOffsetY = value;
            Place += new Vector2(0, change);
        }
    }

    /// <summary>A hint, an entry or another move of its own runs; the player can't move the board meanwhile.</summary>
    public bool HasAnimation => _levelTween is { IsRunning: true };

    static BoardFraming Framing => LevelContext.Instance!.Framing;

    /// <summary>Where the camera stands, shaking aside.</summary>
    Vector2 Place
    {
        get => new(levCamera.Node.LocalPosition.X, levCamera.Node.LocalPosition.Y);
        set
        {
            if (value != Place)
                levCamera.Node.LocalPosition = new Vector3(value, levCamera.Node.LocalPosition.Z);
        }
    }

    /// <summary>Half the visible height in world units at which a cell has this size.</summary>
    public static float CalculateCameraSizeByGridScaler(float gridScaler) =>
        Screen.Height * 0.5f * GlobalSettings.Instance.LevelSetting.gridSize / (gridScaler * UIUtil.GetScreenDensity());

    public static float DpToPixels(float dp) => dp * UIUtil.GetScreenDensity();

    public float PixelToWorldSize(float pixels) => pixels * 2 * levCamera.Size / Screen.Height;

    public float DpToWorldSize(float dp) => PixelToWorldSize(DpToPixels(dp));

    /// <summary>The point of the board under a point of the screen.</summary>
    public Vector2 GetBoardPos(Vector2 screenPosition) => levCamera.ScreenToWorld(screenPosition);

    /// <summary>The part of the world that is seen and not hidden by the interface.</summary>
    public RectangleF GetSafeViewRect() => _safeViewRect;

    /// <summary>What would be seen and not hidden by the interface if the camera stood there.</summary>
    public RectangleF GetSafeViewRect(Vector2 targetCameraPos)
    {
        var (view, way) = (_safeViewRect, targetCameraPos - Place);
        view.Offset(way.X, way.Y);
        return view;
    }

    public void ActiveOverUiCamera(bool active) => overUiCamera.Enabled = active;

    protected override void OnWake() => overUiCamera.Enabled = false;

    protected override void OnEnable()
    {
        ResetTouch();
        UpdateCameraPosOffsetY();
        UpdateSafeViewRect();
        Input.FingerDown += OnFingerDown;
        Input.FingerUp += OnFingerUp;
        Input.Zoomed += OnZoomed;
        GameEvent.SetCameraAbleToMove.Add(able => _ableToMove = able, this);
        GameEvent.SetCameraAbleToZoom.Add(able => _ableToZoom = able, this);
    }

    protected override void OnDisable()
    {
        StopAnimation();
        Input.FingerDown -= OnFingerDown;
        Input.FingerUp -= OnFingerUp;
        Input.Zoomed -= OnZoomed;
        App.Event.RemoveEventTarget(this);
    }

    protected override void OnUpdate()
    {
        if (LevelContext.Instance is not null)
            TickInput(Clock.Delta);
    }

    protected override void OnLateUpdate()
    {
        if (LevelContext.Instance is null)
            return;
        ApplyCameraMoveInertia(Clock.Delta);
        FollowWheel(Clock.Delta);
        ApplyZoomSpring(Clock.Delta);
        ApplyCameraOutSpring(Clock.Delta);
    }

    void UpdateCameraPosOffsetY() =>
        CameraPosOffsetY = PixelToWorldSize(LevelMisc.LevelInGameUiTopPixelHeight - LevelMisc.LevelInGameUiBottomPixelHeight) / 2;

    void UpdateSafeViewRect()
    {
        float top = PixelToWorldSize(LevelMisc.LevelInGameUiTopPixelHeight);
        float bottom = PixelToWorldSize(LevelMisc.LevelInGameUiBottomPixelHeight);
        float halfWidth = levCamera.Size * levCamera.Aspect;
        var lowest = Place - new Vector2(halfWidth, levCamera.Size - bottom);
        _safeViewRect = new RectangleF(lowest.X, lowest.Y, 2 * halfWidth, 2 * levCamera.Size - top - bottom);
    }

    static void TellViewChanged() => GameEvent.AfterChangeCameraViewInLevel.Raise();
}
