using System.Globalization;
using System.Reflection;
using System.Runtime.InteropServices;
using Engine;
using Pelko;

namespace TQ;

/// <summary>Facts about machine, system and program, for reports and testers' pages. Memory is in whole MB.</summary>
public static class RuntimeInfo
{
    const int Megabyte = 1024 * 1024;

    static readonly Static<string> _warning = new();

    /// <summary>What Android tells of its memory. Elsewhere nothing is known: -1 and false.</summary>
    public readonly record struct AndroidMemorySnapshot(long AvailableMemory, bool LowMemory, long NativeHeapAllocated)
    {
        public override string ToString() => $"Android Available: {AvailableMemory} MB, LowMem: {LowMemory}, NativeHeap: {NativeHeapAllocated} MB";
    }

    public static int ScreenWidth => Screen.Width;

    public static int ScreenHeight => Screen.Height;

    public static float ScreenDpi => Screen.Dpi;

    public static string ScreenSolution => $"{ScreenWidth}x{ScreenHeight}";

    public static string DeviceName => Device.Name;

    public static string DeviceModel => Device.Model;

    public static string EngineDeviceId => Device.Id;

    public static string OperatingSystemFamily => Device.SystemFamily;

    public static string OperatingSystem => Device.System;

    public static string ProcessorType => $"{RuntimeInformation.ProcessArchitecture}";

    public static int ProcessorCount => Environment.ProcessorCount;

    public static int SystemMemorySize => Device.MemoryMegabytes;

    /// <summary>What the program holds of the machine's memory.</summary>
    public static long EngineAllocatedMemory => Environment.WorkingSet / Megabyte;

    /// <summary>What the system has set aside for the program alone.</summary>
    public static long EngineReservedMemory => Device.ReservedMemory / Megabyte;

    public static long ManagedUsedMemory => GC.GetTotalMemory(false) / Megabyte;

    /// <summary>With what is free in it, as the last collection left it.</summary>
    public static long ManagedHeapMemory => Math.Max(GC.GetGCMemoryInfo().TotalCommittedBytes / Megabyte, ManagedUsedMemory);

    /// <summary>The program's share of the memory that Android counts; -1 elsewhere.</summary>
    public static long AndroidPss => Lack("PSS");

    /// <summary>0: drivers don't tell it here. So it is with all numbers of the graphics device.</summary>
    public static int GraphicsDeviceId => 0;

    /// <inheritdoc cref="GraphicsDeviceId"/>
    public static int GraphicsDeviceVendorID => 0;

    /// <inheritdoc cref="GraphicsDeviceId"/>
    public static int GraphicsMemorySize => 0;

    public static string GraphicsDeviceName => Device.Graphics.Name;

    public static string GraphicsDeviceVendor => Device.Graphics.Vendor;

    public static string GraphicsDeviceVersion => Device.Graphics.Version;

    public static string GraphicsDeviceType => GraphicsDeviceVersion == "" ? "Software" : "OpenGL";

    /// <summary>Such as "4.6".</summary>
    public static string GraphicsShaderLevel => string.Create(CultureInfo.InvariantCulture, $"{Device.Graphics.ShaderLevel / 10f:F1}");

    public static bool SupportsGpuInstance => Device.Graphics.ShaderLevel >= 30;

    public static string AppName => MazeTumultAppSpec.Instance.AppName;

    public static string AppVersion => Device.AppVersion;

    /// <summary>The program's name among the system's others.</summary>
    public static string BundleId => Assembly.GetEntryAssembly()?.GetName().Name ?? AppName;

    public static string EngineVersion => typeof(Stage).Assembly.GetName().Version!.ToString(3);

    public static string SystemLanguage => $"{SystemLanguages.Current}";

    /// <summary>From 0 to 1.</summary>
    public static float BatteryLevel => Battery.Read().Level;

    public static string BatteryStatus => $"{Battery.Read().Status}";

    /// <summary>"Wifi" for any local network, "Carrier" or "None".</summary>
    public static string NetworkType => Device.Reachability switch
    {
        Reachability.LocalNetwork => "Wifi",
        Reachability.Mobile => "Carrier",
        _ => "None",
    };

    public static AndroidMemorySnapshot GetAndroidMemorySnapshot() => new(Lack("MemoryInfo"), false, Lack("nativeHeap"));

    public static string GetMemoryInfoString() =>
        $"System Memory: {SystemMemorySize} MB, Engine Allocated: {EngineAllocatedMemory} MB, Engine Reserved: {EngineReservedMemory} MB, "
        + $"Managed Used: {ManagedUsedMemory} MB, Managed Heap: {ManagedHeapMemory} MB, {GetAndroidMemoryInfoString()}, PSS: {AndroidPss} MB";

    public static string GetAndroidMemoryInfoString() => $"{GetAndroidMemorySnapshot()}";

    /// <summary>Warns once of what only Android could tell.</summary>
    static long Lack(string what)
    {
        _warning.GetOrMake(() =>
        {
            string warning = $"[RuntimeInfo] Failed to get Android {what}: this is {OperatingSystemFamily}";
            LogKit.W(warning);
            return warning;
        });
        return -1;
    }
}
