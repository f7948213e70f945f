using System.Globalization;
using Engine;

namespace Pelko;

public sealed record AppVersion(string Version, string BuildNumber)
{
    public override string ToString() => $"{Version}-{BuildNumber}";
}

/// <summary>Knows which build runs, from the text resource "build_info".</summary>
public sealed class VersionManager
{
    const string BuildInfo = "build_info";

    public static readonly VersionManager Instance = new();

    /// <summary>Falls back to the program's own version and build "0".</summary>
    public AppVersion GetAppVersion() =>
        Parse(Packages.Has(BuildInfo) ? Packages.LoadResource<string>(BuildInfo) : "", Device.AppVersion, DateTimeUtils.Now);

    /// <summary>Reads "version-build". What is missing comes from the program's version and from the time, to the quarter of an hour.</summary>
    public static AppVersion Parse(string buildInfo, string ownVersion, DateTime now)
    {
        if (string.IsNullOrEmpty(buildInfo))
        {
            Log.D("Load PelkoAppVersion Failed, using default value: " + ownVersion);
            return new(ownVersion, "0");
        }
        string[] parts = buildInfo.Split('-');
        string? build = parts.ElementAtOrDefault(1)?.Trim();
        if (string.IsNullOrEmpty(build))
            build = now.ToString("yyMMdd", CultureInfo.InvariantCulture) + ((now.Hour * 60 + now.Minute) / 15).ToString("00", CultureInfo.InvariantCulture);
        return new(parts[0].Trim() is { Length: > 0 } version ? version : ownVersion, build);
    }
}
