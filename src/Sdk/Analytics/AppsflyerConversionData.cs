using System.Globalization;
using Engine;

namespace Pelko;

/// <summary>What led to the installation. Who comes with what can't be read has come by themselves.</summary>
/// <param name="rawConversionData">A JSON object as the service writes it, or "".</param>
public sealed class AppsflyerConversionData(string rawConversionData)
{
    const string Tag = "AppsFlyer";

    readonly Dictionary<string, string> _values = Read(rawConversionData);

    public string RawConversionData => rawConversionData;

    public bool IsValid => rawConversionData != "";

    public bool IsOrganicInstall() => _values.GetValueOrDefault("af_status", "Organic") == "Organic";

    /// <summary>Null where none is named.</summary>
    public string? GetMediaSource() => _values.GetValueOrDefault("media_source");

    /// <summary>Null where none is named.</summary>
    public string? GetCampaign() => _values.GetValueOrDefault("campaign");

    /// <summary>Null where it is not told, or can't be read.</summary>
    public DateTime? GetInstallTime() =>
        DateTime.TryParse(_values.GetValueOrDefault("install_time"), CultureInfo.InvariantCulture, out var time) ? time : null;

    /// <summary>Writes all of it to the log.</summary>
    public void Dump()
    {
        Log.I("[APPSFLYER] Raw conversion data: " + rawConversionData, Tag);
        foreach (var (key, value) in _values)
            Log.D($"  - {key}: {value}", Tag);
    }

    internal void LogSummary()
    {
        Log.I("Conversion Data Summary:", Tag);
        Log.I($"  - Organic: {IsOrganicInstall()}", Tag);
        Log.I($"  - Media Source: {GetMediaSource()}", Tag);
        Log.I($"  - Campaign: {GetCampaign()}", Tag);
        Log.I($"  - Install Time: {GetInstallTime()}", Tag);
        Dump();
    }

    static Dictionary<string, string> Read(string text)
    {
        try
        {
            return text == "" ? [] : Json.Read<Dictionary<string, object?>>(text).ToStringDictionary();
        }
        catch (FormatException fault)
        {
            Log.W($"Failed to parse conversion data: {fault.Message}", Tag);
            return [];
        }
    }
}
