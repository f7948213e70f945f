using Pelko;
using TQ;

namespace QXGame;

/// <summary>How often the player was asked for a rating, and whether to ask again.</summary>
public sealed class RatingProfile
{
    public int RatedCount { get; private set; }

    /// <summary>Never ask again.</summary>
    public bool RateOff { get; private set; }

    /// <summary>Unix seconds; 0 before the first time.</summary>
    public long LastRatingTime { get; private set; }

    static PelkoProperty Store => PelkoProperty.Instance;

    public void Load()
    {
        RatedCount = Store.GetInt(DataPropertyKeys.RatedCount);
        RateOff = Store.GetBool(DataPropertyKeys.RateOff);
        LastRatingTime = Store.GetLongProperty(DataPropertyKeys.LastRatingTime, 0);
    }

    /// <summary>As <see cref="Load"/>, and over when it returns.</summary>
    public Task LoadAsync()
    {
        Load();
        return Task.CompletedTask;
    }

    public void Save()
    {
        Store.SetInt(DataPropertyKeys.RatedCount, RatedCount);
        Store.SetBool(DataPropertyKeys.RateOff, RateOff);
        Store.SetLong(DataPropertyKeys.LastRatingTime, LastRatingTime);
    }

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

    public void Clear()
    {
        (RatedCount, RateOff, LastRatingTime) = (0, false, 0);
        Save();
    }

    /// <summary>As <see cref="Clear"/>, and over when it returns.</summary>
    public Task ClearAsync()
    {
        Clear();
        return Task.CompletedTask;
    }
}
