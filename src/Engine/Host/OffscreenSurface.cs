using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine;

/// <summary>Pixels in memory that pictures are painted on; needs neither a display nor a window system.</summary>
public sealed unsafe class OffscreenSurface : IDisposable
{
    readonly SKSurface _surface;
    readonly OpenGl? _gl;
    readonly SDL_Window* _window;

    /// <summary>Lets the processor draw.</summary>
    public OffscreenSurface(int width, int height)
    {
        Width = width;
        Height = height;
        _surface = SKSurface.Create(new SKImageInfo(width, height));
    }

    OffscreenSurface(int width, int height, SDL_Window* window, OpenGl gl)
    {
        Width = width;
        Height = height;
        _window = window;
        _gl = gl;
        _surface = SKSurface.Create(gl.Context, false, new SKImageInfo(width, height));
    }

    public int Width { get; }

    public int Height { get; }

    public SKCanvas Canvas => _surface.Canvas;

    /// <summary>Null when the processor draws.</summary>
    public GRContext? Graphics => _gl?.Context;

    /// <summary>Lets OpenGL draw, be it in software. Not to be mixed with a window in one process.</summary>
    /// <exception cref="HostException">The machine has no OpenGL.</exception>
    public static OffscreenSurface OpenGl(int width, int height)
    {
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen");
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new HostException($"No offscreen drawing: {SDL_GetError()}");
        Engine.OpenGl.Prepare();
        var window = SDL_CreateWindow("offscreen", width, height, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        if (window is not null && Engine.OpenGl.TryCreate(window) is { } gl)
            return new OffscreenSurface(width, height, window, gl);
        var reason = SDL_GetError();
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        throw new HostException($"No OpenGL: {reason}");
    }

    /// <summary>Waits until everything painted so far has become pixels.</summary>
    public void Finish()
    {
        _surface.Flush();
        _gl?.Context.Submit(true);
    }

    /// <summary>The picture as it is now, as a PNG file's bytes.</summary>
    public byte[] ToPng()
    {
        using var image = _surface.Snapshot();
        using var pixels = image.ToRasterImage(true);
        using var png = pixels.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    public void Dispose()
    {
        _surface.Dispose();
        if (_gl is null)
            return;
        _gl.Dispose();
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }
}
