using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>Skia asks fontconfig for the system's fonts on Linux. A machine without it gets a second build, which knows only the game's own.</summary>
static class NativeSkia
{
#pragma warning disable CA2255 // Whoever draws first must find it done, and that may be anybody.
    [ModuleInitializer]
#pragma warning restore CA2255
    internal static void Choose()
    {
        if (OperatingSystem.IsLinux())
            NativeLibrary.SetDllImportResolver(typeof(SKObject).Assembly, Load);
    }

    /// <returns>0 leaves it to .NET, which says what is missing.</returns>
    static nint Load(string name, Assembly assembly, DllImportSearchPath? path)
    {
        if (!NativeLibrary.TryLoad(name, assembly, path, out var library) && name == "libSkiaSharp")
            NativeLibrary.TryLoad(Path.Combine(AppContext.BaseDirectory, "WithoutFontconfig", "libSkiaSharp.so"), out library);
        return library;
    }
}
