using System.Numerics;
using Engine;
using TQ;

namespace Framework.Tests;

public sealed class TouchCameraTests : IDisposable
{
    static readonly Vector2 _middle = new(540, 960);
    static readonly Plane _ground = new(Vector3.UnitY, 0);

    readonly OffscreenHost _host = new(new StageSettings(new ScreenSpec(), new Folders("", "", AuthoredAssets.Folder)), static _ => { });
    readonly SpaceCamera _camera = new Node("camera").Add<SpaceCamera>();

    static TouchCameraTests() => Template.Register(typeof(SpaceCamera).Assembly);

    public void Dispose() => _host.Dispose();

    [Fact]
    public void SurfaceIsSeenAsFarAsTheViewReaches()
    {
        var surface = AddSurfaceCamera();
        Assert.Equal(67.06f, _camera.fieldOfView, 0.005f);
        Assert.Equal(27.78f, Ground(new Vector2(540, 1920)).Z, 0.005f);
        Assert.Equal(-5.64f, Ground(new Vector2(540, 0)).Z, 0.005f);
        Assert.Equal(0.69f, Ground(_middle with { X = 640 }).X, 0.005f);
        Assert.Equal(0, Vector2.Distance(new Vector2(900, 300), _camera.ToScreen(Ground(new Vector2(900, 300)), out _)!.Value), 0.01f);
        Assert.Null(_camera.ToScreen(new Vector3(0, 0, -30), out _));
        Assert.Null(new Ray(Vector3.UnitY, Vector3.UnitZ).Meet(_ground));
        _host.PointerMove(0, _middle);
        Step(1);
        _host.Wheel(-10, _middle);
        Step(1);
        Assert.Equal(9.5f, surface.surfaceDist, 0.001f);
    }

    [Fact]
    public void SurfaceStaysUnderTheFingerWithinItsBounds()
    {
        AddSurfaceCamera();
        var touched = Ground(_middle);
        Move((_middle, new Vector2(700, 800)));
        Assert.Equal(0, Vector3.Distance(touched, Ground(new Vector2(700, 800))), 0.001f);
        for (int i = 0; i < 10; i++)
            Move((new Vector2(1000, 500), new Vector2(100, 500)));
        Assert.Equal(10, _camera.Position.X, 0.001f);
    }

    [Theory]
    [InlineData(1.5f, 3, 3.8f)]
    [InlineData(0.6f, 20, 19.2f)]
    public void CameraComesBackALittleFromItsLimits(float factor, float limit, float rest)
    {
        var surface = AddSurfaceCamera();
        for (int i = 0; i < 20; i++)
        {
            _host.Pinch(factor, _middle);
            _host.Step();
        }
        Assert.Equal(limit, surface.surfaceDist, 0.001f);
        Step(60);
        Assert.Equal(rest, surface.surfaceDist, 0.011f);
    }

    [Fact]
    public void ViewFromAboveIsReachedAndLeft()
    {
        var surface = AddSurfaceCamera();
        int reached = 0;
        surface.ActiveTopDownCameraOp(() => reached++);
        Step(60);
        Assert.Equal((-80, 18, 1), (surface.pitchDeg, surface.surfaceDist, reached), Near);
        Assert.Equal(0, Ground(_middle).Length(), 0.001f);
        surface.ActiveTopDownCameraOp(() => reached++);
        Step(60);
        Assert.Equal((-45, 10, 2), (surface.pitchDeg, surface.surfaceDist, reached), Near);

        static bool Near((float A, float B, int C) one, (float A, float B, int C) other) =>
            MathF.Abs(one.A - other.A) + MathF.Abs(one.B - other.B) < 0.001f && one.C == other.C;
    }

    [Fact]
    public void PanelTriesOutTheSurfaceCamera()
    {
        var surface = AddSurfaceCamera();
        Step(1);
        var panel = Scene.Find("SurfaceCameraPanel/window")!;
        panel.Find<TextField>("height")!.Value = "-1.5";
        panel.Find<Button>("surface")!.Click();
        panel.Find<Button>("interactable")!.Click();
        Assert.Equal((-1.5f, false, "-1.5"), (surface.surfaceCenter.Y, surface.interactable, panel.Find<TextField>("height")!.Value));
        panel.Find<TextField>("height")!.Value = "high";
        panel.Find<Button>("surface")!.Click();
        Assert.Equal(-1.5f, surface.surfaceCenter.Y);
    }

    [Theory]
    [InlineData(108, 0)]
    [InlineData(54, -0.5f)]
    [InlineData(1080, 1)]
    public void BorderScrollsFasterTowardsTheEdge(float x, float speed)
    {
        AddSurfaceCamera().checkEdge = true;
        _host.PointerDown(0, _middle with { X = x });
        Step(60);
        Assert.Equal(speed, _camera.Position.X, 0.001f);
    }

    [Fact]
    public void FingersTurnMoveAndChangeTheFreeCamera()
    {
        var flight = _camera.Node.Add<OperatorTouchCamera>();
        Move((_middle, _middle + new Vector2(100, 0)));
        Assert.Equal(-10, _camera.Position.X, 0.001f);

        Vector2 side = new(200, 0), up = new(0, 200);
        Move((_middle, _middle + side), (_middle + up, _middle + up + side));
        Assert.Equal(float.DegreesToRadians(20), MathF.Atan2(_camera.Forward.X, _camera.Forward.Z), 0.001f);

        var before = _camera.Position;
        Move((_middle, _middle), (_middle + side, _middle + 2 * side));
        Assert.Equal(6.9f, Vector3.Dot(_camera.Position - before, _camera.Forward), 0.3f);

        Turn(90);
        Assert.True(_camera.orthographic);
        for (int taps = 0; taps < 3; taps++)
            Move((_middle, _middle));
        Assert.True(flight.isZoomNoForward);
        Move((_middle, _middle), (_middle + side, _middle + 2 * side));
        Assert.Equal(2.5f, _camera.orthographicSize, 0.001f);
    }

    [Fact]
    public void FingerDragsTheNearestBodyAtItsHeight()
    {
        _camera.Position = new Vector3(0, 5, -10);
        _camera.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, 0.4f);
        TouchBody far = new Node("far").Add<TouchBody>(), near = new Node("near").Add<TouchBody>();
        near.position = new Vector3(0, 1, 0);
        far.position = near.position + 2 * (near.position - _camera.Position);
        _camera.Node.Add<OperatorTouchObject>();
        var seen = _camera.ToScreen(near.position, out _)!.Value;
        Move((seen, seen + new Vector2(200, 100)));
        Assert.Equal(0, Vector2.Distance(seen + new Vector2(200, 100), _camera.ToScreen(near.position, out _)!.Value), 0.01f);
        Assert.Equal(1, near.position.Y, 0.001f);
    }

    SurfaceTouchCamera AddSurfaceCamera() => _camera.Node.Add<SurfaceTouchCamera>();

    Vector3 Ground(Vector2 screen) => _camera.ScreenToRay(screen).Meet(_ground)!.Value;

    /// <summary>Puts fingers down, moves them in ten frames, and lifts them.</summary>
    void Move(params (Vector2 From, Vector2 To)[] fingers) => Touch(fingers.Length, (finger, part) => Vector2.Lerp(fingers[finger].From, fingers[finger].To, part));

    /// <summary>Turns two fingers about each other.</summary>
    void Turn(float degrees) => Touch(2, (finger, part) =>
        _middle + Vector2.Transform(new Vector2(finger == 0 ? -200 : 200, 0), Matrix3x2.CreateRotation(float.DegreesToRadians(degrees * part))));

    void Touch(int fingers, Func<int, float, Vector2> place)
    {
        const int frames = 10;
        for (int finger = 0; finger < fingers; finger++)
            _host.PointerDown(finger, place(finger, 0));
        Step(1);
        for (int frame = 1; frame <= frames; frame++)
        {
            for (int finger = 0; finger < fingers; finger++)
                _host.PointerMove(finger, place(finger, (float)frame / frames));
            Step(1);
        }
        for (int finger = 0; finger < fingers; finger++)
            _host.PointerUp(finger, place(finger, 1));
        Step(1);
    }

    void Step(int frames)
    {
        for (int i = 0; i < frames; i++)
            _host.Step();
    }
}
