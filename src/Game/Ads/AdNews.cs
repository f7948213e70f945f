namespace QXGame;

public enum AdMoment
{
    /// <summary>The result of a win opens.</summary>
    SettleBegins,

    /// <summary>The result has faded; what comes next is about to be decided.</summary>
    SettleEnds,

    /// <summary>An advertisement comes, or something else in its place.</summary>
    Decided,
}

/// <summary>A step on the way to an advertisement.</summary>
/// <param name="Scene">Null where the step belongs to none.</param>
/// <param name="Result">What was decided, such as "rating_prompt".</param>
public sealed record AdNews(AdMoment Moment, AdsScene? Scene = null, string Result = "");
