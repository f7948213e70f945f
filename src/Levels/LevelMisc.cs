using System.Globalization;

namespace Levels;

public static partial class LevelMisc
{
    /// <summary>Board value: no arrow ever covered this point, or it lies outside. As an arrow's id: no arrow.</summary>
    public const int InvalidPt = -2;

    /// <summary>Board value: the arrow that covered this point has left.</summary>
    public const int EmptyPt = -1;

    public const int LevelNormalLives = 3;
    public const int LevelHardLives = 4;
    public const int LevelSuperHardLives = 5;

    /// <summary>Keys and values of <see cref="PlayOptions.Extra"/>.</summary>
    public const string ExtraFirstPlayKey = "first_play";
    public const string ExtraRewardCoinsKey = "reward_coins";
    public const string ExtraRewardRvKey = "reward_coins_rv";
    public const string ExtraSettleAdSceneKey = "settle_ad_scene";
    public const string SettleAdSceneDaily = "daily";
    public const string ExtraDateKey = "date_key";

    /// <summary>In pixels: what the lower edge of the view keeps free when the entry looks for an arrow that can leave.</summary>
    public const float RemovableCheckAreaBottomOffset = 138;

    /// <summary>Whether a board value names an arrow.</summary>
    public static bool IsSegmentIdValidated(int id) => id >= 0;

    public static int GetLevelLives(LevelDifficulty difficulty) => difficulty switch
    {
        LevelDifficulty.SuperHard => LevelSuperHardLives,
        LevelDifficulty.Hard => LevelHardLives,
        _ => LevelNormalLives,
    };

    /// <summary>The lives after a revive, whatever the level's difficulty.</summary>
    public static int GetReliveLives() => 3;

    /// <summary>The coins that the launcher has fixed for winning, or -1 when it left them to the difficulty.</summary>
    public static long GetExplicitSettleRewardCoins(IReadOnlyDictionary<string, string>? extra) =>
        TryGetNumber(extra, ExtraRewardCoinsKey, out long coins) ? coins : -1;

    /// <summary>The coins offered for watching an advertisement after winning, at least 0.</summary>
    public static long GetSettleRewardRvCoins(IReadOnlyDictionary<string, string>? extra) =>
        TryGetNumber(extra, ExtraRewardRvKey, out long coins) ? Math.Max(coins, 0) : 0;

    /// <summary>Whether the level belongs to the daily challenge as far as advertisements go.</summary>
    public static bool IsDailySettleAdScene(IReadOnlyDictionary<string, string>? extra) =>
        extra?.GetValueOrDefault(ExtraSettleAdSceneKey) == SettleAdSceneDaily;

    /// <param name="dateKey">The day as yyyymmdd; 0 when there is none.</param>
    /// <returns>False for a number that can't be a day, which <paramref name="dateKey"/> then still holds.</returns>
    public static bool TryGetDailyDateKey(IReadOnlyDictionary<string, string>? extra, out int dateKey)
    {
        dateKey = TryGetNumber(extra, ExtraDateKey, out long value) && value == (int)value ? (int)value : 0;
        return dateKey > 0;
    }

    /// <summary>Whether saved play still fits the level: some arrows remain, and all of them exist.</summary>
    public static bool IsRemainingSegmentsValid(IReadOnlyCollection<int>? remaining, LevelConfig level) =>
        remaining is { Count: > 0 } && level.GetAllSegmentIds().IsSupersetOf(remaining);

    static bool TryGetNumber(IReadOnlyDictionary<string, string>? extra, string key, out long value)
    {
        value = 0;
        return extra != null && extra.TryGetValue(key, out string? text)
            && long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out value);
    }
}
