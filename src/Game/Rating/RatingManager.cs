using Levels;
using TQ;

namespace QXGame;

/// <summary>Decides when to ask the player for a rating: three times at most, further and further apart.</summary>
public sealed class RatingManager : Singleton<RatingManager>
{
    const int Stars = 5;

    static RatingProfile Profile => GameProfile.Instance.RatingProfile;

    /// <summary>Whether to ask now, after a level was won.</summary>
    public bool TryShowRating()
    {
        if (TestDirector.Instance.IsRunning || LevelMisc.TryGetDailyDateKey(out _) || Profile.RateOff)
            return false;
        var config = RemoteConfigsManager.Instance.GetConfig<RatingConfig>();
        return Profile.RatedCount switch
        {
            0 => HasPassed(GameProfile.Instance.UserProfile.FirstLoginTime, config.iar_first_gap_day, config.a_iar_first_gap_lv),
            1 => HasPassed(Profile.LastRatingTime, config.iar_second_gap_day, config.iar_second_gap_lv),
            2 => HasPassed(Profile.LastRatingTime, config.iar_third_gap_day, config.iar_third_gap_lv),
            _ => false,
        };
    }

    /// <summary>The player was asked. Who is not content is not asked again.</summary>
    /// <param name="star">0 when the question was closed.</param>
    public void AfterShowRating(int star) => Profile.ShowedRating(turnOffRate: star is > 0 and < Stars);

    /// <param name="since">Unix seconds.</param>
    /// <param name="level">Counts from 1.</param>
    static bool HasPassed(long since, int days, int level) =>
        (Utility.Time.Timestamp - since) / (24 * 60 * 60) >= days && GameProfile.Instance.MainLineProfile.DisplayLevelNumber >= level;
}
