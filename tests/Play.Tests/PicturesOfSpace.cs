using System.Numerics;
using Engine;
using QXGame;
using TQ;

namespace Play.Tests;

/// <summary>Free cameras over a surface of lines, to be tried by hand.</summary>
static partial class Pictures
{
    static void SurfaceCamera(Player player)
    {
        ShowSpace(player, default).Node.Add<SurfaceTouchCamera>();
        player.Step();
        player.Tap(new Vector2(700, 1000));
    }

    /// <summary>The balls can be dragged.</summary>
    static void OperatorCamera(Player player)
    {
        var camera = ShowSpace(player, new Vector3(0, 6, -12));
        camera.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, 0.45f);
        camera.Node.Add<OperatorTouchCamera>().isMoveAlongZeroPlane = true;
        camera.Node.Add<OperatorTouchObject>();
        player.Step();
    }

    /// <summary>Ends the game's level and shows a grid and three balls.</summary>
    static SpaceCamera ShowSpace(Player player, Vector3 place)
    {
        _ = new LevelScene(player, "level_60");
        LevelScene.World.Node.Active = false;
        var view = new Node("camera").Add<Camera>();
        view.Background = ThemeManager.Instance.GetBackgroundColor();
        var camera = view.Node.Add<SpaceCamera>();
        camera.Position = place;
        for (int i = -10; i <= 10; i++)
        {
            new Node("line").Add<SpaceLine>().Show(camera, new Vector3(i, 0, -10), new Vector3(i, 0, 10));
            new Node("line").Add<SpaceLine>().Show(camera, new Vector3(-10, 0, i), new Vector3(10, 0, i));
        }
        foreach (var (x, color) in new[] { (-3, "#F4BB49"), (0, "#9BB9E6"), (3, "#E69B9B") })
        {
            var ball = Packages.LoadResource<Template>("Debug/SurfaceCursor").Instantiate();
            ball.Get<MeshRenderer>()!.Color = Color.Parse(color);
            ball.Add<TouchBody>().position = new Vector3(x, 0.5f, x / 2f);
        }
        return camera;
    }

    /// <summary>A line from point to point of space, as far as it lies before the camera.</summary>
    sealed class SpaceLine : Component
    {
        const int Parts = 40;

        SpaceCamera _camera = null!;
        Vector3 _from, _to;

        public void Show(SpaceCamera camera, Vector3 from, Vector3 to)
        {
            (_camera, _from, _to) = (camera, from, to);
            Node.Add<LineRenderer>().Color = Color.Parse("#7A6670");
        }

        protected override void OnLateUpdate()
        {
            var view = _camera.Get<Camera>()!;
            List<Vector2> points = [];
            for (int i = 0; i <= Parts; i++)
            {
                if (_camera.ToScreen(Vector3.Lerp(_from, _to, (float)i / Parts), out _) is { } seen)
                    points.Add(view.ScreenToWorld(seen));
            }
            var line = Get<LineRenderer>()!;
            line.Width = 0.02f;
            line.SetPoints([.. points]);
        }
    }
}
