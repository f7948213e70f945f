using SkiaSharp;

namespace Engine;

/// <summary>What a part of a figure looks like. Its image is finer than what is seen, and so does for all poses.</summary>
sealed class FigurePart
{
    /// <summary>How many times finer the next image is, and how many times finer than the picture each is at least.</summary>
    const float Step = 1.4f, Least = 1.2f;

    readonly SKPicture _drawing;

    /// <summary>By the power of <see cref="Step"/> that gives their pixels in a unit, from 0 on: that one does for all that is smaller.</summary>
    readonly Dictionary<int, Texture> _images = [];

    public FigurePart(SKPicture drawing)
    {
        // Skia measures what is drawn only where it sorts it into a tree.
        using var recorder = new SKPictureRecorder();
        drawing.Playback(recorder.BeginRecording(drawing.CullRect, useRTree: true));
        _drawing = recorder.EndRecording();
    }

    /// <summary>Paints it in its place in the figure's box, y down; the tint multiplies.</summary>
    public void Draw(SKCanvas canvas, Color tint, float pixelsPerUnit)
    {
        int step = Math.Max((int)MathF.Ceiling(MathF.Log(pixelsPerUnit * Least, Step)), 0);
        float scale = MathF.Pow(Step, step);
        if (!_images.TryGetValue(step, out var image))
            _images[step] = image = Photograph(scale);
        var place = _drawing.CullRect;
        image.Paint(canvas, SKRect.Create(place.Left - 1 / scale, place.Top - 1 / scale, image.Width / scale, image.Height / scale), tint);
    }

    /// <summary>With an empty edge, so that it ends softly.</summary>
    Texture Photograph(float scale)
    {
        var place = _drawing.CullRect;
        using var surface = SKSurface.Create(new SKImageInfo((int)MathF.Ceiling(place.Width * scale) + 2, (int)MathF.Ceiling(place.Height * scale) + 2));
        surface.Canvas.Translate(1, 1);
        surface.Canvas.Scale(scale);
        surface.Canvas.Translate(-place.Left, -place.Top);
        surface.Canvas.DrawPicture(_drawing);
        return new Texture(surface.Snapshot());
    }
}
