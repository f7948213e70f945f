using System.Text;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine;

/// <summary>The small picture that stands for the window in docks and lists. On Windows and macOS the program's own does.</summary>
static class WindowIcon
{
    const int Side = 128;

    /// <summary>In seconds, so that the start doesn't wait for it.</summary>
    const double Delay = 1;

    /// <param name="resource">A drawing.</param>
    public static async Task Show(nint window, string resource)
    {
        if (!OperatingSystem.IsLinux())
            return;
        await RealClock.Wait(Delay);
        var drawing = Encoding.UTF8.GetBytes(Packages.LoadResource<string>(resource));
        using var icon = await Task.Run(() => Draw(Sprite.Read(drawing, ".svg")));
        Set(window, icon);
    }

    static SKBitmap Draw(Sprite drawing)
    {
        using var surface = SKSurface.Create(new SKImageInfo(Side, Side));
        drawing.Draw(surface.Canvas, SKRect.Create(Side, Side), Color.White, 1);
        var icon = new SKBitmap(new SKImageInfo(Side, Side, SKColorType.Bgra8888, SKAlphaType.Unpremul));
        surface.ReadPixels(icon.Info, icon.GetPixels(), icon.RowBytes, 0, 0);
        return icon;
    }

    static unsafe void Set(nint window, SKBitmap icon)
    {
        var picture = SDL_CreateSurfaceFrom(Side, Side, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888, icon.GetPixels(), icon.RowBytes);
        SDL_SetWindowIcon((SDL_Window*)window, picture);
        SDL_DestroySurface(picture);
    }
}
