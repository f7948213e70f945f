using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Levels;

namespace QXGame;

/// <summary>How daily levels are addressed, packaged or delivered.</summary>
public static class DailyLevelSourcePolicy
{
    public const string SupportedPrefix = "daily_level_";
    public const string CdnLevelDirectory = "daily/level";

    /// <summary>What a daily sequence must say of its levels' files.</summary>
    public const string SequenceLevelFileTemplate = CdnLevelDirectory + "/{id}.json";

    public static bool TryValidatePrefix(string? prefix, [NotNullWhen(false)] out string? error)
    {
        error = prefix switch
        {
            SupportedPrefix => null,
            null or "" => $"levelAssetPrefix is missing; expected exact value '{SupportedPrefix}'",
            _ => $"levelAssetPrefix '{prefix}' is unsupported; expected exact value '{SupportedPrefix}'",
        };
        return error is null;
    }

    public static bool TryCreateLevel(int levelId, string? prefix, [NotNullWhen(true)] out Level? level, [NotNullWhen(false)] out string? error)
    {
        level = Accepts(levelId, prefix, out error) ? new Level(levelId, SupportedPrefix) : null;
        return level is not null;
    }

    /// <summary>The logical path of a delivered daily level.</summary>
    public static bool TryBuildRelativePath(
        int levelId, string? prefix, [NotNullWhen(true)] out string? relativePath, [NotNullWhen(false)] out string? error)
    {
        relativePath = Accepts(levelId, prefix, out error) ? string.Create(CultureInfo.InvariantCulture, $"{CdnLevelDirectory}/{levelId}.json") : null;
        return relativePath is not null;
    }

    static bool Accepts(int levelId, string? prefix, [NotNullWhen(false)] out string? error)
    {
        if (TryValidatePrefix(prefix, out error) && levelId <= 0)
            error = string.Create(CultureInfo.InvariantCulture, $"levelId must be positive, actual={levelId}");
        return error is null;
    }
}
