using Pelko;
using QXGame;
using TQ;

namespace Play.Tests;

public sealed class RatingTests : IDisposable
{
    readonly Player _player = new(now: new DateTimeOffset(2026, 3, 10, 12, 0, 0, TimeSpan.Zero));

    static RatingProfile Rating => GameProfile.Instance.RatingProfile;

    public void Dispose() => _player.Dispose();

    [Theory]
    [InlineData("star3 > advice/star5", 1, false)]
    [InlineData("star5", 1, false)]
    [InlineData("star2 > btn_submit", 1, true)]
    [InlineData("star4 > btn_advice_close", 1, true)]
    [InlineData("btn_rating_close", 1, false)]
    [InlineData("star2", 1, true, "")]
    public void EachQuestionIsAnsweredOnceAndPlayGoesOn(string taps, int count, bool isOff, string support = "help@example.com")
    {
        PelkoSdk.Details = new AppDetails { EmailUrl = support };
        _player.WaitForBoard();
        bool hasClosed = false;
        App.UI.OpenSync<RateUIView>((Action)(() => hasClosed = true));
        foreach (var tap in taps.Split(" > "))
        {
            _player.Tap(tap switch
            {
                "advice/star5" => "cg_panel_advice/stars/star5",
                ['s', 't', ..] => $"cg_panel_rating/stars/{tap}",
                _ => tap,
            });
            _player.Wait(0.6);
        }
        if (!hasClosed)
            _player.Tap("btn_ok");
        _player.Until(() => hasClosed, "the question is over");
        Assert.Equal((count, isOff), (Rating.RatedCount, Rating.RateOff));
        Assert.Null(Player.Find("RateUIView"));
    }

    [Theory]
    [InlineData("star5", "star3", "cg_panel_advice")]
    [InlineData("star3", "star5", "cg_panel_thanks")]
    public void TheLastStarCountsEvenRightAfterAnother(string first, string last, string page)
    {
        PelkoSdk.Details = new AppDetails { EmailUrl = "help@example.com" };
        _player.WaitForBoard();
        App.UI.OpenSync<RateUIView>();
        _player.Tap($"cg_panel_rating/stars/{first}");
        _player.Tap($"cg_panel_rating/stars/{last}");
        _player.Wait(0.5);
        Assert.NotNull(Player.Find(page));
    }

    [Fact]
    public void ThePlayerIsAskedThreeTimesAtMostAndFurtherAndFurtherApart()
    {
        _player.GoToLevel(19);
        Assert.False(RatingManager.Instance.TryShowRating());
        _player.GoToLevel(20);
        Assert.True(RatingManager.Instance.TryShowRating());
        RatingManager.Instance.AfterShowRating(0);
        _player.GoToLevel(40);
        Assert.False(RatingManager.Instance.TryShowRating());
        ComeBack(days: 5);
        Assert.True(RatingManager.Instance.TryShowRating());
        RatingManager.Instance.AfterShowRating(5);
        ComeBack(days: 9);
        Assert.False(RatingManager.Instance.TryShowRating());
        ComeBack(days: 1);
        Assert.True(RatingManager.Instance.TryShowRating());
        RatingManager.Instance.AfterShowRating(5);
        ComeBack(days: 100);
        Assert.False(RatingManager.Instance.TryShowRating());
    }

    void ComeBack(int days)
    {
        _player.Restart(Engine.RealClock.UtcNow.AddDays(days));
        _player.WaitForStart();
    }
}
