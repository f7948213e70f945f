using System.Numerics;
using SkiaSharp;

namespace Engine.Tests;

/// <summary>A game with an empty interface of 1080 x 1920 units, that can be touched and looked at.</summary>
public abstract class CanvasGame : IDisposable
{
    static CanvasGame() => Template.Register(typeof(CanvasGame).Assembly);

    readonly string _home = Directory.CreateTempSubdirectory("engine-canvas-").FullName;

    protected CanvasGame(string screen = "1080x1920@420")
    {
        Host = new OffscreenHost(new StageSettings(ScreenSpec.Parse(screen), new Folders(_home, _home, _home)), static _ => { });
        Root = Template.Parse(
            """
            <Node name="UIRoot">
              <Rect/> <Canvas camera="@UICamera"/> <CanvasScaler/>
              <Node name="UICamera"> <Camera/> </Node>
            </Node>
            """,
            "UIRoot").Instantiate();
    }

    protected OffscreenHost Host { get; }

    protected Node Root { get; }

    /// <summary>Makes what stands inside a node that fills the screen.</summary>
    protected Node Show(string xml) =>
        Template.Parse($"""<Node name="view"> <Rect anchors="0 0 1 1"/> {xml} </Node>""", "view").Instantiate(Root);

    protected void Frames(int count = 1)
    {
        for (int i = 0; i < count; i++)
            Host.Step();
    }

    protected void Tap(float x, float y) => Drag(new Vector2(x, y));

    /// <summary>Puts a finger down at the first place, moves it to the others, one a frame, and lifts it at the last.</summary>
    protected void Drag(params Vector2[] places)
    {
        Host.PointerDown(1, places[0]);
        Frames();
        foreach (var place in places.AsSpan(1))
        {
            Host.PointerMove(1, place);
            Frames();
        }
        Host.PointerUp(1, places[^1]);
        Frames();
    }

    /// <summary>The picture's pixels, one for each unit, from the top left.</summary>
    protected SKBitmap Look() => SKBitmap.Decode(Host.Picture(Screen.Width, Screen.Height));

    /// <summary>The rectangle around all pixels of a colour, from the top left.</summary>
    protected SKRectI FindInk(Func<SKColor, bool> isInk)
    {
        using var picture = Look();
        var (pixels, box) = (picture.Pixels, SKRectI.Empty);
        for (int i = 0; i < pixels.Length; i++)
        {
            if (!isInk(pixels[i]))
                continue;
            var pixel = SKRectI.Create(i % picture.Width, i / picture.Width, 1, 1);
            box = box.IsEmpty ? pixel : SKRectI.Union(box, pixel);
        }
        return box;
    }

    public void Dispose()
    {
        Host.Dispose();
        Directory.Delete(_home, true);
        GC.SuppressFinalize(this);
    }
}
