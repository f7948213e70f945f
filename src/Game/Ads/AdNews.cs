namespace QXGame;

public enum AdMoment
{
    /// <summary>The result of a win opens.</summary>
    SettleBegins,

    /// <summary>The result has faded; what comes next is about to be decided.</summary>
    SettleEnds,

    /// <summary>An advertisement comes, something else in its place, or nothing.</summary>
    Decided,

    /// <summary>A page between two levels is asked for.</summary>
    Attempted,

    /// <summary>Whoever asked for that page has his answer: "success", "fail", or "skip" when the player waited no longer.</summary>
    Answered,

    /// <summary>A full-screen advertisement has the screen from now on.</summary>
    PageBegins,

    /// <summary>Its end: "success" when it was seen or has earned its reward, else "fail".</summary>
    PageEnds,

    BannerShown,
    BannerHidden,
}

/// <summary>A step on the way to an advertisement, or with one.</summary>
/// <param name="Scene">Null where the step belongs to none.</param>
/// <param name="Result">What was decided, such as "rating_prompt", or how it ended.</param>
public sealed record AdNews(AdMoment Moment, AdsScene? Scene = null, string Result = "")
{
    /// <summary>Which full-screen advertisement has the screen, as <see cref="QxAdsManager.FullscreenOwner"/> names it.</summary>
    public string Owner { get; init; } = QxAdsManager.NoOwner;

    /// <summary>From <see cref="AdMoment.Attempted"/> to <see cref="AdMoment.Answered"/>.</summary>
    public long Milliseconds { get; init; }
}
