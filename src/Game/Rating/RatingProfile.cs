using TQ;

namespace QXGame;

/// <summary>How often the player was asked for a rating, and whether to ask again.</summary>
public sealed class RatingProfile : Progress
{
    [Saved(DataPropertyKeys.RatedCount)] public int RatedCount { get; private set; }

    /// <summary>Never ask again.</summary>
    [Saved(DataPropertyKeys.RateOff)] public bool RateOff { get; private set; }

    /// <summary>Unix seconds; 0 before the first time.</summary>
    [Saved(DataPropertyKeys.LastRatingTime)] public long LastRatingTime { get; private set; }

    public void ShowedRating(bool turnOffRate)
    {
        RatedCount++;
        LastRatingTime = Utility.Time.Timestamp;
        RateOff |= turnOffRate;
        Save();
    }

    public void UpdateRatedCount(int count)
    {
        RatedCount = Math.Max(count, 0);
        Save();
    }

    /// <inheritdoc cref="UserProfile.UpdateFirstLoginTime"/>
    public void UpdateLastRatingTime(DateTime date)
    {
        LastRatingTime = (long)Utility.Time.GetTimestamp(date);
        Save();
    }

    public void UpdateRateOff(bool off)
    {
        RateOff = off;
        Save();
    }
}
