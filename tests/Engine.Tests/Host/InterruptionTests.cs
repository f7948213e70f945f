using System.Numerics;

namespace Engine.Tests;

public sealed class InterruptionTests : CanvasGame
{
    static readonly Vector2 _button = new(540, 960), _beside = new(540, 1800);

    readonly List<string> _pages = [];
    readonly List<float> _steps = [];
    bool _goesOn = true;

    [Fact]
    public void TheGameStandsStillAndGoesOnWhereItWas()
    {
        new Node("game").Add<Diary>().pages = _pages;
        Engine.Host.Paused += paused => _pages.Add(paused ? "minimised" : "restored");
        Frames();
        Interrupt();
        _pages.Clear();
        MainThread.Post(() => _pages.Add("posted"));
        RealClock.Wait(1).ContinueWith(_ => _pages.Add("waited"), TaskContinuationOptions.ExecuteSynchronously);
        Tween.Run(_pages, 0, 1, 1, static (pages, part) => pages.Add(part > 0 ? "tween" : "first value"));
        double game = Clock.Now, real = RealClock.Now;
        Stage.Current.Step(2);
        Stage.Current.Pause(true);
        Stage.Current.Pause(false);
        _goesOn = false;
        Stage.Current.Step(0.01);
        Assert.Equal("first value, game.pause, minimised, restored, game.resume", string.Join(", ", _pages));
        Assert.Equal((game, real + 2.01), (Clock.Now, RealClock.Now));
        _pages.Clear();
        Stage.Current.Step(0.01);
        Assert.Equal("posted, waited, game.update, tween, game.late", string.Join(", ", _pages));
        Assert.Equal([0.1f, 0.01f], _steps);
        Assert.Equal(game + 0.01, Clock.Now, 6);
    }

    [Fact]
    public void FingersReachCanvasesAndNothingElse()
    {
        Input.FingerDown += finger => _pages.Add($"down {finger.Id}");
        Input.FingerUp += finger => _pages.Add(finger.WasCancelled ? $"lost {finger.Id}" : $"up {finger.Id}");
        Input.Zoomed += _ => _pages.Add("zoom");
        Host.PointerDown(0, _beside);
        Host.KeyDown(Key.Escape);
        Frames();
        var button = Show("""<Node name="close"> <Rect size="400"/> <Image/> <Button/> </Node>""").Find("close")!.Get<Button>()!;
        button.AddListener(() => _pages.Add("click"));
        Interrupt();
        Host.Wheel(1, _beside);
        Host.KeyDown(Key.Enter);
        Tap(_button.X, _button.Y);
        Assert.Equal(["down 0", "lost 0", "click"], _pages);
        Assert.False(Input.IsDown(Key.Escape) || Input.IsDown(Key.Enter));

        Host.PointerDown(2, _button);
        Frames();
        _goesOn = false;
        Frames();
        Host.PointerUp(2, _button);
        Frames();
        Assert.Empty(Input.Fingers);
        Assert.Equal(3, _pages.Count);
        Tap(_beside.X, _beside.Y);
        Assert.Equal(["down 1", "up 1"], _pages[3..]);
    }

    [Fact]
    public void AFailureGivesTheFramesBack()
    {
        var diary = new Node("game").Add<Diary>();
        Stage.Current.Interrupt(static _ => throw new FormatException());
        Assert.Throws<InvalidOperationException>(Interrupt);
        Frames();
        diary.pages = _pages;
        Frames();
        Assert.Equal(["game.start", "game.update", "game.late"], _pages);
    }

    void Interrupt() => Stage.Current.Interrupt(seconds =>
    {
        _steps.Add(seconds);
        return _goesOn;
    });
}
