using System.Numerics;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine;

/// <summary>A window and the pixels it shows, drawn by OpenGL or, where there is none, by the processor.</summary>
abstract unsafe class WindowPicture(SDL_Window* window) : IDisposable
{
    const SDL_WindowFlags Common = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;

    int _width, _height;
    SKSurface? _surface;

    public SDL_Window* Window => window;

    public virtual GRContext? Graphics => null;

    public virtual GraphicsDevice Device => new("software");

    /// <exception cref="HostException">No window can be opened.</exception>
    public static WindowPicture Open(string title, Vector2 size)
    {
        OpenGl.Prepare();
        var window = SDL_CreateWindow(title, (int)size.X, (int)size.Y, Common | SDL_WindowFlags.SDL_WINDOW_OPENGL);
        if (window is not null)
        {
            if (OpenGl.TryCreate(window) is { } gl)
                return new OpenGlPicture(window, gl);
            SDL_DestroyWindow(window);
        }
        window = SDL_CreateWindow(title, (int)size.X, (int)size.Y, Common);
        if (window is null)
            throw new HostException($"The game's window can't be opened: {SDL_GetError()}");
        return new ProcessorPicture(window);
    }

    /// <summary>Paints at the window's real resolution and shows the result.</summary>
    public void Draw(Action<SKCanvas, int, int> paint)
    {
        int newWidth, newHeight;
        SDL_GetWindowSizeInPixels(window, &newWidth, &newHeight);
        if (newWidth < 1 || newHeight < 1)
            return;
        if (_surface is null || newWidth != _width || newHeight != _height)
        {
            _surface?.Dispose();
            _surface = Make(newWidth, newHeight);
            (_width, _height) = (newWidth, newHeight);
        }
        paint(_surface.Canvas, _width, _height);
        _surface.Flush();
        Show();
    }

    public virtual void Dispose()
    {
        _surface?.Dispose();
        SDL_DestroyWindow(window);
    }

    protected abstract SKSurface Make(int width, int height);

    protected abstract void Show();

    sealed class OpenGlPicture : WindowPicture
    {
        readonly OpenGl _gl;

        public OpenGlPicture(SDL_Window* window, OpenGl gl) : base(window)
        {
            _gl = gl;
            SDL_GL_SetSwapInterval(1);
        }

        public override GRContext Graphics => _gl.Context;

        public override GraphicsDevice Device => _gl.Device;

        public override void Dispose()
        {
            _surface?.Dispose();
            _surface = null;
            _gl.Dispose();
            base.Dispose();
        }

        protected override SKSurface Make(int width, int height) => _gl.Open(width, height);

        protected override void Show() => _gl.Show();
    }

    sealed class ProcessorPicture(SDL_Window* window) : WindowPicture(window)
    {
        SKPixmap? _pixels;

        protected override SKSurface Make(int width, int height)
        {
            var made = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul));
            _pixels = made.PeekPixels();
            return made;
        }

        protected override void Show()
        {
            var target = SDL_GetWindowSurface(Window);
            if (target is null)
                return;
            var drawn = SDL_CreateSurfaceFrom(_pixels!.Width, _pixels.Height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888, _pixels.GetPixels(), _pixels.RowBytes);
            SDL_BlitSurface(drawn, null, target, null);
            SDL_DestroySurface(drawn);
            SDL_UpdateWindowSurface(Window);
        }
    }
}
