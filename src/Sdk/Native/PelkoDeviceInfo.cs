namespace Pelko.Norvex.Platform.Tools.Device;

/// <summary>What a device says about itself. A fact it does not know is empty.</summary>
public sealed record PelkoDeviceInfo
{
    public string Brand { get; init; } = "";

    public string Language { get; init; } = "";

    public string Model { get; init; } = "";

    public string TimeZone { get; init; } = "";

    public string Local { get; init; } = "";

    /// <summary>Two letters.</summary>
    public string CountryCode { get; init; } = "";

    public string DeviceName { get; init; } = "Unknown";

    public string DeviceType { get; init; } = "Unknown";

    public string OSVersion { get; init; } = "Unknown";
}

/// <summary>Asks the device for facts about itself. Nothing here throws: what can't be had is null, false or empty.</summary>
public interface IDeviceAgent
{
    PelkoDeviceInfo? GetDeviceInfo();

    bool IsTablet();

    string GetAndroidAdvertiserId();

    /// <summary>16 hexadecimal digits, the same in every run, or empty.</summary>
    string GetAndroidId();
}
