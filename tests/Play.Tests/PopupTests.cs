using System.Numerics;
using Engine;
using QXGame;
using TQ;

namespace Play.Tests;

/// <summary>The toolkit's own popups, over the game.</summary>
public sealed class PopupTests : IDisposable
{
    readonly Player _player = new();

    public void Dispose() => _player.Dispose();

    [Fact]
    public void EachWayOutIsAnAnswer()
    {
        (string Page, string Way, string Answer)[] all =
        [
            ("Alert", "operation/first", "Positive"),
            ("Alert", "operation/second", "Negative"),
            ("Alert", "panel/close", "Ignore"),
            ("Alert", "Escape", "Ignore"),
            ("StandardDialog", "operation/button", "Positive"),
            ("StandardDialog", "panel/secondary", "Secondary"),
            ("StandardDialog", "panel/close", "Ignore"),
            ("RatingPopup", "rating/stars/star5 > thanks/ok", "5 "),
            ("RatingPopup", "rating/stars/star2 > feedback/stars/star4 > feedback/input > Lovely! > feedback/submit", "4 Lovely!"),
            ("RatingPopup", "rating/stars/star2 > feedback/stars/star5 > thanks/ok", "5 "),
            ("RatingPopup", "rating/stars/star2 > feedback/input > Lovely! > Escape > Escape", "0 "),
            ("RatingPopupV1", "rating/stars/star5", "5 "),
            ("RatingPopupV1", "rating/stars/star3 > feedback/submit", "3 "),
        ];
        Assert.Equal(all, all.Select(way => way with { Answer = Answer(way.Page, way.Way) }));
        Assert.NotNull(Player.Find("InGameView"));
    }

    [Theory]
    [InlineData(-450)]
    [InlineData(0)]
    [InlineData(450)]
    public void ALongTipStaysOnTheScreen(float x)
    {
        _player.WaitForBoard();
        var place = Scene.Find("UIRoot/Root")!.PointToWorld(new Vector2(x, 0));
        App.UI.OpenSync<TipsPopup>(new Vector3(place, 0), string.Join(' ', Enumerable.Repeat("You can always come back here.", 5)));
        _player.Step();
        var bubble = Player.Find("rect_content")!;
        float middle = Player.PlaceOf(bubble).X, half = bubble.Rect!.Width / 2;
        Assert.True(middle - half >= 0 && middle + half <= Screen.Width, $"{middle} +- {half}");
        Assert.InRange(bubble.Rect.Height, 150, 400);
    }

    [Fact]
    public void TheBackKeyClosesTheTopmostPopupFirst()
    {
        Node below = Gallery.Show(_player, "RatingPopup"), above = Gallery.Show(_player, "Alert");
        foreach (var page in new[] { above, below })
        {
            Assert.Null(page.Find("answer"));
            _player.Press(Key.Escape);
            _player.Wait(0.5);
            Assert.NotNull(page.Find("answer"));
        }
    }

    string Answer(string name, string way)
    {
        var page = Gallery.Show(_player, name);
        foreach (var step in way.Split(" > "))
        {
            if (step == "Escape")
                _player.Press(Key.Escape);
            else if (step.Contains('/'))
                _player.Tap(step);
            else
                _player.Type(step);
        }
        var answer = _player.See("answer").Get<Text>()!.Value;
        page.DestroyNow();
        return answer;
    }
}
