using System.Globalization;
using Levels;

namespace QXGame;

public static class LevelAddressMapper
{
    /// <summary>Where a level lies among the delivered files; null for one that is never delivered.</summary>
    public static string? ToRelativePath(Level? level) => level switch
    {
        null or { IsLoop: true } or { StaticId: <= 0 } => null,
        { AssetPrefix: Level.DefaultAssetPrefix } => string.Create(CultureInfo.InvariantCulture, $"main/level/{level.StaticId}.json"),
        _ => DailyLevelSourcePolicy.TryBuildRelativePath(level.StaticId, level.AssetPrefix, out var path, out _) ? path : null,
    };
}
