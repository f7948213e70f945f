namespace QXGame;

/// <summary>Follows the one chance for an advertisement after a win. Nothing is recorded yet.</summary>
public static class InterstitialJourneyTracker
{
    public static void ReportSettleStart()
    {
    }

    public static void ReportSettleEnd()
    {
    }

    public static void ReportDecision(string result, AdsScene scene)
    {
    }
}
