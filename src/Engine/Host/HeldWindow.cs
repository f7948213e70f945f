using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>While the player drags the window or one of its edges, Windows keeps the program's loop to itself. SDL then asks for frames here.</summary>
sealed unsafe class HeldWindow : IDisposable
{
    readonly GCHandle _step;

    public HeldWindow(Action step)
    {
        _step = GCHandle.Alloc(step);
        SDL_AddEventWatch(&Hear, (nint)_step);
    }

    public void Dispose()
    {
        SDL_RemoveEventWatch(&Hear, (nint)_step);
        _step.Free();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Hear(nint step, SDL_Event* e)
    {
        if (e->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && e->window.data1 == 1)
            ((Action)((GCHandle)step).Target!)();
        return true;
    }
}
