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
    /// <summary>Whether the screen counts as a tablet's; set by the launch argument --tablet or a tablet-like --screen.</summary>
    public static bool IsTablet { get; set; }

    /// <summary>Stable across runs and updates, made once and kept with the player's files.</summary>
    public static string Id => throw new NotImplementedException();

    public static string Name => Environment.MachineName;

    public static string System => global::System.Runtime.InteropServices.RuntimeInformation.OSDescription;

    /// <summary>The machine's memory in MB.</summary>
    public static int MemoryMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>Name of the graphics device, or "software" when the processor draws.</summary>
    public static string GraphicsName { get; internal set; } = "software";

    /// <summary>The version of the program that runs.</summary>
    public static string AppVersion => throw new NotImplementedException();

    public static Reachability Reachability => throw new NotImplementedException();
}
