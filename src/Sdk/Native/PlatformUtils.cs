using System.Globalization;
using Engine;
using Pelko.Norvex.Platform.Tools.Device;

namespace Pelko.Norvex.Platform.Tools;

/// <summary>Facts about the device, from its agent or, where that has nothing, from the system.</summary>
public static class PlatformUtils
{
    static readonly Static<IDeviceAgent> _agent = new();
    static readonly Static<PelkoDeviceInfo> _info = new();

    /// <summary>Can be replaced before the first question.</summary>
    public static IDeviceAgent DeviceAgent
    {
        get => _agent.GetOrMake(() => new SystemDeviceAgent());
        set => (_agent.Value, _info.Value) = (value, null);
    }

    public static string AndroidAdvertiserId => DeviceAgent.GetAndroidAdvertiserId();

    public static string AndroidId => DeviceAgent.GetAndroidId();

    public static bool IsTablet => DeviceAgent.IsTablet();

    public static string Brand => GetDeviceInfo()?.Brand ?? Engine.Device.Name;

    public static string Language => GetDeviceInfo()?.Language ?? "";

    /// <summary>The zone's name, or else its present distance from UTC such as "-05:00:00".</summary>
    public static string TimeZone => GetDeviceInfo()?.TimeZone ?? TimeZoneInfo.Local.GetUtcOffset(DateTimeUtils.Now).ToString("c");

    public static string Local => GetDeviceInfo()?.Local ?? RegionInfo.CurrentRegion.ThreeLetterWindowsRegionName;

    /// <summary>Two letters.</summary>
    public static string CountryCode => GetDeviceInfo()?.CountryCode ?? RegionCode;

    public static string DeviceType => GetDeviceInfo()?.DeviceType ?? "desktop";

    public static string DeviceName => GetDeviceInfo()?.DeviceName ?? Engine.Device.Name;

    internal static string RegionCode => RegionInfo.CurrentRegion.TwoLetterISORegionName;

    /// <summary>Asked once; an agent without an answer is asked again.</summary>
    public static PelkoDeviceInfo? GetDeviceInfo() => _info.Value ??= DeviceAgent.GetDeviceInfo();
}
