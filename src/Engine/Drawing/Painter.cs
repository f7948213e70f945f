using SkiaSharp;

namespace Engine;

/// <summary>Keeps the list of everything drawn, sorted once, and paints it.</summary>
sealed class Painter(Stage stage) : IDisposable
{
    public void Changed(Drawn drawn) => stage.Invalidate();

    public void OrderChanged()
    {
    }

    public void Paint(SKCanvas canvas, int width, int height) => throw new NotImplementedException();

    public void Dispose()
    {
    }
}
