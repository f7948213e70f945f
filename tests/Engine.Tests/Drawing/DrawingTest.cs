using System.Numerics;
using SkiaSharp;

namespace Engine.Tests;

/// <summary>A game with a camera that sees 10 x 10 units on a screen of 100 x 100 pixels.</summary>
public abstract class DrawingTest : IDisposable
{
    protected const int Pixels = 100;
    readonly SKSurface _surface = SKSurface.Create(new SKImageInfo(Pixels, Pixels));

    protected DrawingTest()
    {
        Stage = new Stage(new StageSettings(new ScreenSpec(Pixels, Pixels), new Folders("", "", "")));
        Camera = new Node("camera").Add<Camera>();
        Camera.Background = Color.Black;
    }

    protected Stage Stage { get; }

    protected Camera Camera { get; }

    /// <summary>Runs a frame and gives its picture.</summary>
    protected SKBitmap Paint()
    {
        Stage.Step(1 / 60.0, () => Stage.Paint(_surface.Canvas, Pixels, Pixels));
        using var image = _surface.Snapshot();
        return SKBitmap.FromImage(image);
    }

    /// <summary>The colour at a place of the world.</summary>
    protected string ColorAt(float x, float y)
    {
        using var picture = Paint();
        var place = Camera.WorldToScreen(new Vector2(x, y));
        var color = picture.GetPixel((int)place.X, Pixels - 1 - (int)place.Y);
        return $"#{color.Red:X2}{color.Green:X2}{color.Blue:X2}";
    }

    protected static LineRenderer Line(string color, Vector2 from, Vector2 to, Node? parent = null)
    {
        var line = new Node("line", parent).Add<LineRenderer>();
        line.Color = Color.Parse(color);
        line.SetPoints([from, to]);
        return line;
    }

    public void Dispose()
    {
        Stage.Dispose();
        _surface.Dispose();
        GC.SuppressFinalize(this);
    }
}
