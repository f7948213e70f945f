using System.Numerics;
using Engine;

namespace TQ;

/// <summary>
/// Flies a camera anywhere. One finger moves it, two that part or close zoom or go forward, two that move side by side turn it, and
/// a quarter turn of them changes the projection. A double tap changes between zooming and going forward.
/// </summary>
public sealed class OperatorTouchCamera : Component
{
    /// <summary>How far away a finger moves the space where it misses the plane.</summary>
    const float ZeroMoveDefaultDist = 10;

    /// <summary>The scene's when left out.</summary>
    [Optional] public SpaceCamera camera = null!;

    /// <summary>Units a pixel.</summary>
    public float movSpeed = 0.1f;

    /// <summary>Degrees a pixel.</summary>
    public float rotateSpeed = 0.1f;

    /// <summary>Units for fingers that double their distance.</summary>
    public float forwardSpeed = 10;
    public bool isZoomNoForward;

    /// <summary>One finger drags a plane through the origin, instead of moving the camera along its own axes.</summary>
    public bool isMoveAlongZeroPlane;
    public Vector3 zeroPlaneUpDir = Vector3.UnitY;

    /// <summary>The longest pause within a double tap, in real seconds.</summary>
    public float tapCountResetTime = 0.5f;

    /// <summary>Shows what the fingers do now.</summary>
    public bool showGUI = true;

    float _defaultFov, _defaultOrthographicSize, _twistDegree;
    double _lastTapTime = double.NegativeInfinity;
    Node? _labels;

    public event Action? Zoomed, ProjectionChanged;

    public void SetCameraToDefault() => (camera.fieldOfView, camera.orthographicSize) = (_defaultFov, _defaultOrthographicSize);

    public void SetCameraOrthographic(bool orthographic)
    {
        camera.orthographic = orthographic;
        Isolated.Raise(ProjectionChanged);
    }

    protected override void OnWake()
    {
        camera ??= Scene.FindComponent<SpaceCamera>()!;
        Enabled &= camera is not null;
        (_defaultFov, _defaultOrthographicSize) = (camera?.fieldOfView ?? 0, camera?.orthographicSize ?? 0);
    }

    protected override void OnEnable() => Gestures.Instance.Tapped += CountTap;

    protected override void OnDisable()
    {
        Gestures.Instance.Tapped -= CountTap;
        _labels?.Active = false;
    }

    protected override void OnDestroy() => _labels?.Destroy();

    protected override void OnLateUpdate()
    {
        ShowLabels();
        var fingers = Gestures.Instance.Fingers;
        // A finger that drags something leaves the camera where it is.
        if (fingers is [var only] && Get<OperatorTouchObject>() is not { Selected: not null })
            Move(only);
        if (fingers is [var one, var other] && Vector2.Dot(Direction(one), Direction(other)) > 0.95f)
            Turn(one.Position - one.LastPosition);
        else if (Gestures.Instance.PinchScale is var scale and not 1)
            Zoom(scale);
        Twist(Gestures.Instance.Twist);
    }

    void Move(Finger finger)
    {
        var way = finger.Position - finger.LastPosition;
        if (!isMoveAlongZeroPlane)
        {
            camera.Position -= (camera.Right * way.X + camera.Up * way.Y) * movSpeed;
            return;
        }
        var plane = new Plane(Vector3.Normalize(zeroPlaneUpDir), 0);
        var before = camera.ScreenToRay(finger.LastPosition).Meet(plane);
        var now = camera.ScreenToRay(finger.Position).Meet(plane);
        camera.Position += before - now
            ?? camera.ToSpace(finger.LastPosition, ZeroMoveDefaultDist) - camera.ToSpace(finger.Position, ZeroMoveDefaultDist);
    }

    void Turn(Vector2 way)
    {
        if (MathF.Abs(way.X) > MathF.Abs(way.Y))
            camera.Rotation = About(Vector3.UnitY, way.X) * camera.Rotation;
        else
            camera.Rotation *= About(Vector3.UnitX, -way.Y);
    }

    void Zoom(float scale)
    {
        if (!isZoomNoForward)
        {
            camera.Position += camera.Forward * (scale - 1) * forwardSpeed;
            return;
        }
        if (camera.orthographic)
            camera.orthographicSize /= scale;
        else
            camera.fieldOfView = Math.Clamp(camera.fieldOfView / scale, 1, 179);
        Isolated.Raise(Zoomed);
    }

    /// <summary>A sudden turn means nothing; a slow one changes the projection once it is about a quarter.</summary>
    void Twist(float degrees)
    {
        _twistDegree = MathF.Abs(degrees) > 15 ? 0 : _twistDegree + degrees;
        if (MathF.Abs(_twistDegree) is <= 75 or >= 120)
            return;
        _twistDegree = 0;
        SetCameraOrthographic(!camera.orthographic);
    }

    void CountTap(Finger finger)
    {
        _twistDegree = 0;
        bool isSecond = RealClock.Now - _lastTapTime <= tapCountResetTime;
        _lastTapTime = isSecond ? double.NegativeInfinity : RealClock.Now;
        isZoomNoForward ^= isSecond;
    }

    void ShowLabels()
    {
        _labels ??= Packages.LoadResource<Template>("Debug/CameraLabels").Instantiate();
        _labels.Active = showGUI;
        _labels.Find<Text>("projection")!.Value = camera.orthographic ? "Ortho" : "Perspective";
        _labels.Find<Text>("size")!.Value = FormattableString.Invariant($"{(camera.orthographic ? camera.orthographicSize : camera.fieldOfView):F1}");
        _labels.Find<Text>("mode")!.Value = isZoomNoForward ? "zoom" : "forward";
    }

    Quaternion About(Vector3 axis, float pixels) => Quaternion.CreateFromAxisAngle(axis, float.DegreesToRadians(pixels * rotateSpeed));

    static Vector2 Direction(Finger finger)
    {
        var way = finger.Position - finger.LastPosition;
        return way == Vector2.Zero ? way : Vector2.Normalize(way);
    }
}
