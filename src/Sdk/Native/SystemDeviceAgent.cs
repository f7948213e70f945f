using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Pelko.Norvex.Platform.Tools.Device;

/// <summary>The facts of the machine that the program runs on, and of the virtual screen it draws.</summary>
public sealed class SystemDeviceAgent : IDeviceAgent
{
    public PelkoDeviceInfo? GetDeviceInfo() => new()
    {
        Brand = Engine.Device.Name,
        Language = CultureInfo.CurrentUICulture.TwoLetterISOLanguageName,
        Model = Engine.Device.Name,
        TimeZone = TimeZone,
        Local = CultureInfo.CurrentCulture.Name,
        CountryCode = PlatformUtils.RegionCode,
        DeviceName = Engine.Device.Name,
        DeviceType = "desktop",
        OSVersion = Engine.Device.System,
    };

    public bool IsTablet() => Engine.Device.IsTablet;

    /// <summary>There is none: nothing here is advertised by it.</summary>
    public string GetAndroidAdvertiserId() => "";

    public string GetAndroidId()
    {
        string id = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Engine.Device.Id)))[..16];
        return IsValidId(id) ? id : "";
    }

    /// <summary>Refuses ids that many devices share.</summary>
    public static bool IsValidId(string id) =>
        id.Length == 16 && id.All(char.IsAsciiHexDigit) && !id.StartsWith("00000000") && id != "9774d56d682e549c";

    /// <summary>Such as "Europe/Paris", also on Windows, which has names of its own.</summary>
    static string TimeZone =>
        TimeZoneInfo.TryConvertWindowsIdToIanaId(TimeZoneInfo.Local.Id, PlatformUtils.RegionCode, out var name) ? name : TimeZoneInfo.Local.Id;
}
