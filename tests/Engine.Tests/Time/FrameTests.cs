using System.Numerics;

namespace Engine.Tests;

public sealed class FrameTests : CanvasGame
{
    [Fact]
    public void OneFrameRunsInThePromisedOrder()
    {
        List<string> pages = [];
        new Node("old").Add<Diary>().pages = pages;
        var gone = new Node("gone").Add<Diary>();
        gone.pages = pages;
        Frames();
        Input.FingerDown += _ => pages.Add("finger");
        MainThread.Post(() => pages.Add("posted"));
        Clock.Wait(0.001).ContinueWith(_ => pages.Add("waited"), TaskContinuationOptions.ExecuteSynchronously);
        Tween.Run(pages, 0, 1, 1, static (pages, part) => pages.Add(part > 0 ? "tween" : "first value"));
        new Node("new").Add<Diary>().pages = pages;
        gone.Node.Destroy();
        pages.Clear();
        Host.PointerDown(1, Vector2.Zero);
        Stage.Current.Step(0.01, () => pages.Add("picture"));
        Assert.Equal(
            "finger, posted, waited, new.start, old.update, new.update, tween, old.late, new.late, picture, gone.disable, gone.destroy",
            string.Join(", ", pages));
    }
}
