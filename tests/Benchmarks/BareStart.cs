using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Benchmarks;

/// <summary>The yardstick for starts: a window of the game's size, opened by SDL, in which Skia paints one picture through OpenGL.</summary>
static unsafe class BareStart
{
    const int Width = 540, Height = 960;

    public static int Run()
    {
        SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        var window = SDL_CreateWindow("Bare", Width, Height, SDL_WindowFlags.SDL_WINDOW_OPENGL);
        var state = SDL_GL_CreateContext(window);
        using (var functions = GRGlInterface.Create(static name => name.StartsWith("egl") ? 0 : SDL_GL_GetProcAddress(name)))
        using (var context = GRContext.CreateGl(functions))
        using (var target = new GRBackendRenderTarget(Width, Height, 0, 8, new GRGlFramebufferInfo(0, SKColorType.Rgba8888.ToGlSizedFormat())))
        using (var surface = SKSurface.Create(context, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888))
        using (var paint = new SKPaint { IsAntialias = true, Color = SKColors.Orange })
        using (var font = new SKFont(SKTypeface.Default, 60))
        {
            surface.Canvas.Clear(SKColors.Black);
            surface.Canvas.DrawCircle(Width / 2, Height / 2, 100, paint);
            surface.Canvas.DrawText("Arrows", Width / 2, 200, SKTextAlign.Center, font, paint);
            surface.Flush();
            SDL_GL_SwapWindow(window);
            ColdStart.Print(ColdStart.SinceStart);
        }
        SDL_GL_DestroyContext(state);
        SDL_DestroyWindow(window);
        SDL_Quit();
        return 0;
    }
}
