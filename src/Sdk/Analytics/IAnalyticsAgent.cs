namespace Pelko;

/// <summary>The makers' own collector of events.</summary>
public interface IAnalyticsAgent
{
    void SetUserProperty(string key, string value);

    /// <param name="parameters">A JSON object.</param>
    void LogEvent(string eventName, string parameters);
}

/// <summary>Collects nothing: what a player does stays on the player's machine.</summary>
sealed class SilentCollector : IAnalyticsAgent
{
    public void SetUserProperty(string key, string value)
    {
    }

    public void LogEvent(string eventName, string parameters)
    {
    }
}
