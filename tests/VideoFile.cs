using SkiaSharp;

/// <summary>Writes animated pictures, as a tester would bring them.</summary>
static class VideoFile
{
    /// <param name="draw">Gets the canvas and the frame's number.</param>
    public static void Write(string file, int width, int height, int frames, double secondsEach, Action<SKCanvas, int> draw)
    {
        var film = Enumerable.Range(0, frames).Select(frame =>
        {
            var bitmap = new SKBitmap(width, height);
            using var canvas = new SKCanvas(bitmap);
            draw(canvas, frame);
            return new SKWebpEncoderFrame(bitmap, TimeSpan.FromSeconds(secondsEach));
        });
        using var stream = File.Create(file);
        SKWebpEncoder.EncodeAnimated(stream, film.ToArray(), new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossless, 100));
    }
}
