using System.Diagnostics;
using System.Net.NetworkInformation;
using System.Runtime.InteropServices;

namespace Engine;

public enum Reachability
{
    None,
    Mobile,
    LocalNetwork,
}

/// <summary>Facts about the machine and its system. Nothing here changes while the program runs, reachability excepted.</summary>
public static class Device
{
    const string IdKey = "device_id";

    /// <summary>Whether the virtual screen is a tablet's.</summary>
    public static bool IsTablet => Stage.Current.Settings.Screen.IsTablet;

    /// <summary>Stable across runs and updates, made once and kept with the player's files.</summary>
    public static string Id
    {
        get
        {
            var id = Preferences.GetString(IdKey);
            if (id != "")
                return id;
            id = Guid.NewGuid().ToString("N");
            Preferences.Set(IdKey, id);
            // Asked for at the first start, which a slow disk would hold up.
            Task.Run(Preferences.Save).Forget();
            return id;
        }
    }

    /// <summary>As its owner calls it, often by their own name.</summary>
    public static string Name => Environment.MachineName;

    /// <summary>The kind of machine, which says nothing of its owner.</summary>
    public static string Model => $"{SystemFamily} {RuntimeInformation.OSArchitecture}";

    /// <summary>"Windows", "MacOSX" or "Linux".</summary>
    public static string SystemFamily => OperatingSystem.IsWindows() ? "Windows" : OperatingSystem.IsMacOS() ? "MacOSX" : "Linux";

    public static string System => RuntimeInformation.OSDescription;

    /// <summary>The machine's memory in MB.</summary>
    public static int MemoryMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>Bytes that the system has set aside for the program alone.</summary>
    public static long ReservedMemory
    {
        get
        {
            using var process = Process.GetCurrentProcess();
            return process.PrivateMemorySize64;
        }
    }

    public static GraphicsDevice Graphics { get; internal set; } = new("software");

    /// <summary>The version of the program that runs, such as "1.4.0".</summary>
    public static string AppVersion => typeof(Device).Assembly.GetName().Version!.ToString(3);

    public static Reachability Reachability =>
        NetworkInterface.GetIsNetworkAvailable() ? Reachability.LocalNetwork : Reachability.None;
}
