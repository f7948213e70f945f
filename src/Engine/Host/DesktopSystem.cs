using static SDL.SDL3;

namespace Engine;

/// <summary>The player's own desktop.</summary>
sealed class DesktopSystem : ISystem
{
    public string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    public bool Open(string address)
    {
        if (SDL_OpenURL(address))
            return true;
        EngineLog.Warning($"The system could not open {address}: {SDL_GetError()}");
        return false;
    }
}
