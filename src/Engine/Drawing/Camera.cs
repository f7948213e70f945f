using System.Drawing;
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Which things a camera shows. A node's layer is set with <see cref="Node.SetLayer"/>.</summary>
public static class RenderLayers
{
    public const string Default = "Default";
}

/// <summary>Looks straight at the world. Cameras are painted one over the other, lowest depth first.</summary>
public sealed class Camera : Component
{
    /// <summary>Half the visible height in world units. A root canvas sets that of its own camera.</summary>
    public float size = 5;
    public int depth;

    /// <summary>Fills the picture before anything is drawn; fully transparent leaves what lies below.</summary>
    public Color background = Color.Clear;

    /// <summary>Names of the layers it shows. What hangs below a canvas with a camera is shown by that camera alone.</summary>
    public string[] layers = [RenderLayers.Default];

    public Camera() => Showing = new DrawOrder.View(this);

    public float Size
    {
        get => size;
        set => Set(ref size, value);
    }

    public Color Background
    {
        get => background;
        set => Set(ref background, value);
    }

    public string[] Layers
    {
        get => layers;
        set => SetOrder(ref layers, value);
    }

    /// <summary>What it showed when the drawing order was last worked out.</summary>
    internal DrawOrder.View Showing { get; }

    /// <summary>Width by height of its picture.</summary>
    public float Aspect => (float)Screen.Width / Screen.Height;

    /// <summary>What it sees of the world, its own turn left aside.</summary>
    public RectangleF View
    {
        get
        {
            var place = Node.Position;
            float width = size * Aspect;
            return new RectangleF(place.X - width, place.Y - size, 2 * width, 2 * size);
        }
    }

    /// <summary>The world's point under a point of the virtual screen.</summary>
    public Vector2 ScreenToWorld(Vector2 screen) =>
        Matrix3x2.Invert(ToPicture(Screen.Width, Screen.Height), out var back)
            ? Vector2.Transform(screen with { Y = Screen.Height - screen.Y }, back)
            : Vector2.Zero;

    /// <summary>Where a point of the world stands on the virtual screen.</summary>
    public Vector2 WorldToScreen(Vector2 world)
    {
        var point = Vector2.Transform(world, ToPicture(Screen.Width, Screen.Height));
        return point with { Y = Screen.Height - point.Y };
    }

    /// <summary>Paints what the camera sees into a picture of its own, transparent where nothing is.</summary>
    /// <remarks>The height shows the same part of the world as on the screen; the width follows the picture's proportions.</remarks>
    public Texture Render(int width, int height)
    {
        var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var surface = SKSurface.Create(info);
        surface.Canvas.Clear(SKColors.Transparent);
        Node.stage.Painter.PaintAlone(this, surface.Canvas, width, height);
        return new Texture(surface.Snapshot());
    }

    /// <summary>Maps the world to a picture's pixels, y down.</summary>
    internal Matrix3x2 ToPicture(float width, float height)
    {
        var place = Node.Position;
        float scale = height / (2 * size);
        return Matrix3x2.CreateTranslation(-place.X, -place.Y)
            * Matrix3x2.CreateRotation(-Node.Angle * MathF.PI / 180)
            * Matrix3x2.CreateScale(scale, -scale)
            * Matrix3x2.CreateTranslation(width / 2, height / 2);
    }
}
