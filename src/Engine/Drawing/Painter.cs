using System.Drawing;
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Keeps the list of everything drawn, sorted once, and paints it.</summary>
sealed class Painter(Stage stage) : IDisposable
{
    readonly DrawOrder order = new(stage);
    readonly SoftMesh mesh = new();
    readonly DotAtlas dots = new();
    long painted;

    public void OrderChanged() => order.Forget();

    /// <summary>Everything drawn with the camera that shows it, topmost first: the order in which touches look for their target.</summary>
    public IEnumerable<(Drawn Drawn, Camera Camera)> TopFirst()
    {
        order.Refresh();
        for (int v = order.Views.Count - 1; v >= 0; v--)
        {
            var view = order.Views[v];
            for (int i = view.Things.Count - 1; i >= 0; i--)
                yield return (view.Things[i].Drawn, view.Camera);
        }
    }

    /// <summary>Paints the virtual screen as large as it fits into the picture, all around it the background that covers all others.</summary>
    public void Paint(SKCanvas canvas, int width, int height)
    {
        order.Refresh();
        var around = order.Views.FindLast(static view => view.Camera.background.A >= 1);
        canvas.Clear((around?.Camera.background ?? Color.Black).ToSkia());
        var area = (SKRect)Letterbox.Fit(stage.Settings.Screen, width, height).Area;
        canvas.Save();
        canvas.ClipRect(area);
        foreach (var view in order.Views)
        {
            if (view.Camera.background.A > 0)
                canvas.DrawColor(view.Camera.background.ToSkia(), SKBlendMode.SrcOver);
            var toPixels = view.Camera.ToPicture(area.Width, area.Height) * Matrix3x2.CreateTranslation(area.Left, area.Top);
            Paint(view, canvas, view.Steady(toPixels), new RectangleF(area.Left, area.Top, area.Width, area.Height));
        }
        canvas.Restore();
    }

    /// <summary>Paints one camera, also a disabled one, onto a picture of its own.</summary>
    public void PaintAlone(Camera camera, SKCanvas canvas, int width, int height)
    {
        order.Refresh();
        Paint(order.ViewOf(camera), canvas, camera.ToPicture(width, height), new RectangleF(0, 0, width, height));
    }

    public void Dispose() => dots.Dispose();

    void Paint(DrawOrder.View view, SKCanvas canvas, Matrix3x2 toPixels, RectangleF picture)
    {
        var brush = new Brush(canvas, mesh, dots);
        painted++;
        foreach (var (thing, image) in view.Things)
        {
            if (image is not null && image.Shows((Renderer)thing, painted, brush, toPixels, picture, stage))
                continue;
            thing.Paint(brush, thing.Node.ToWorld * toPixels, picture);
        }
        mesh.Flush(canvas);
    }
}
