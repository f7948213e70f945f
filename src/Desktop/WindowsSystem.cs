using System.Runtime.InteropServices;
using System.Runtime.Versioning;

namespace Desktop;

/// <summary>What the program asks of Windows itself, so that it works without any library of the game.</summary>
[SupportedOSPlatform("windows")]
static partial class WindowsSystem
{
    const int ParentProcess = -1;
    const uint ErrorSign = 0x10, InfoSign = 0x40, InFront = 0x10000;

    /// <summary>Prints into the console from which the program was started, if it was.</summary>
    public static void ShareConsole() => AttachConsole(ParentProcess);

    /// <summary>Comes back when the player has closed the box. Any thread may ask.</summary>
    public static void ShowBox(string message, bool isFailure) =>
        MessageBox(0, message, FailureBox.Title, (isFailure ? ErrorSign : InfoSign) | InFront);

    [LibraryImport("kernel32")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AttachConsole(int process);

    [LibraryImport("user32", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint owner, string text, string title, uint kind);
}
