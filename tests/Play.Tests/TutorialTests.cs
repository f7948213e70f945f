using Levels;
using QXGame;

namespace Play.Tests;

/// <summary>What a newcomer is shown, and that it is never in the way.</summary>
public sealed class TutorialTests : IDisposable
{
    const string Hand = "TutorialView/root/obj_finger", Words = "TutorialView/root/obj_msg";

    readonly Player _player = new();
    readonly List<(int Id, bool Success)> _closed = [];

    public TutorialTests() => Listen();

    public void Dispose() => _player.Dispose();

    [Fact]
    public void TheHandStaysUntilTheArrowThatItShowsHasGone()
    {
        _player.See(Hand);
        int shown = GlobalSettings.Instance.TutorialSettings.tutorials[0].segmentId;
        _player.TapArrow(LevelContext.Instance!.RemainingSegments.First(id => id != shown));
        _player.Wait(1);
        _player.See(Hand);
        _player.See(Words);

        _player.TapArrow(shown);
        _player.Wait(5);
        Assert.Null(Player.Find("TutorialView"));
        Assert.Equal([(1, true)], _closed);
    }

    [Fact]
    public void AStepIsShownOnceEvenIfTheGameEndsMeanwhile()
    {
        _player.See(Hand);
        _player.Kill();
        Listen();
        _player.WaitForBoard();
        _player.Wait(3);
        Assert.Null(Player.Find("TutorialView"));
        Assert.Empty(_closed);
    }

    [Fact]
    public void WhoeverWinsBeforeTheHandComesSeesNoneOverTheResult()
    {
        _player.WaitForBoard();
        _player.ClearBoard();
        _player.See("LevelSuccessEffectPopup");
        _player.Wait(0.5);
        Assert.Null(Player.Find("TutorialView"));
    }

    [Fact]
    public void TheBoardStaysStillWhileTheHandShowsAButton()
    {
        _player.GoToLevel(6);
        _player.See(Hand);
        var camera = LevelWorld.Instance.LevelCamera;
        float scale = camera.CurrentGridScale;
        _player.Wheel(3);
        _player.Wait(1);
        Assert.Equal(scale, camera.CurrentGridScale);
        _player.Tap("btn_hash");
        _player.Until(static () => Player.Find("TutorialView") is null, "the hand is gone");
        Assert.Equal((3, true), _closed[^1]);
        _player.Wheel(3);
        _player.Wait(1);
        Assert.NotEqual(scale, camera.CurrentGridScale);
    }

    [Fact]
    public void ItEndsWithItsTimeOrTheLevelAndDailyLevelsHaveNone()
    {
        _player.WaitForBoard();
        MainLineDirector.Instance.PlayLevelByIndex(14);
        _player.See(Words);
        Assert.Null(Player.Find(Hand));
        _player.Wait(6);
        Assert.Equal((4, false), _closed[^1]);
        _player.GoToLevel(36);
        _player.See(Hand);
        _player.GoToLevel(37);
        Assert.Null(Player.Find("TutorialView"));
        Assert.Equal((5, false), _closed[^1]);

        LevelWorld.Instance.PlayLevel(new Level(2, DailyLevelSourcePolicy.SupportedPrefix), null, new PlayOptions());
        _player.WaitForBoard();
        _player.Wait(2);
        Assert.Null(Player.Find("TutorialView"));
    }

    [Fact]
    public void NoStepBeginsUnderTheBannerOfAHardLevelWithKittens()
    {
        _player.WaitForBoard();
        MainLineDirector.Instance.PlayLevelByIndex(62);
        _player.See("LevelDifficultyEffectPopup");
        bool isOffered = false;
        GameEvent.TryShowTutorialOfLevel.Watch(_ => isOffered = true, this);
        _player.Wait(2);
        Assert.False(isOffered);
        _player.Until(() => isOffered, "a step may begin");
    }

    void Listen()
    {
        _player.WaitForStart();
        GameEvent.TutorialClose.Add((step, success) => _closed.Add((step.id, success)));
    }
}
