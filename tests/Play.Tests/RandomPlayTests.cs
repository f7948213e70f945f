using System.Collections.Concurrent;
using System.Numerics;
using Engine;
using QXGame;
using TQ;

namespace Play.Tests;

/// <summary>A player without any sense, who yet often finds a free arrow, so that levels are won and lost on the way.</summary>
public sealed class RandomPlayTests : IDisposable
{
    static readonly string[] _buttons = ["btn_play", "btn_close", "btn_restart", "btn_home", "btn_theme", "btn_hash", "btn_hint"];

    readonly Player _player = new();
    readonly ConcurrentQueue<string> _faults = [];

    public RandomPlayTests() => EngineLog.Written += Hear;

    public void Dispose()
    {
        EngineLog.Written -= Hear;
        _player.Dispose();
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void NothingFailsOrHangs(int seed)
    {
        var random = new Random(seed);
        _player.WaitForBoard();
        for (int i = 0; i < 1500; i++)
        {
            // Levels are read in real time, which this player's frames outrun.
            if (LevelWorld.Instance.IsLevelSwitching)
                Thread.Sleep(5);
            Act(random);
            Assert.Empty(_faults);
        }
        _player.Until(static () => !LevelWorld.Instance.IsLevelSwitching, "the last level is there or gone");
    }

    void Act(Random random)
    {
        switch (random.Next(20))
        {
            case 0:
                _player.Drag(Anywhere(), Anywhere(), random.NextDouble() * 0.4);
                break;
            case 1:
                _player.Pinch(random.Next(50, 900), random.Next(50, 900), Anywhere());
                break;
            case 2:
                _player.Wheel(random.Next(-8, 9), Anywhere());
                break;
            case 3:
                var still = Anywhere();
                _player.Drag(still, still, 0.5);
                break;
            case 4:
                _player.Press(Key.Escape);
                break;
            case 5:
                _player.Wait(random.NextDouble() * 2);
                break;
            case 6 when random.Next(5) == 0:
                MainLineDirector.Instance.PlayLevelByIndex(random.Next(500));
                break;
            case 7 when Player.Find(_buttons[random.Next(_buttons.Length)]) is { } button:
                _player.Tap(Player.PlaceOf(button));
                break;
            case 8:
                App.Event.DispatchEvent(GameEvent.LevelPlayHint);
                break;
            default:
                _player.Tap(FindFreeArrow() ?? Anywhere());
                break;
        }

        Vector2 Anywhere() => new(random.Next(Screen.Width), random.Next(Screen.Height));
    }

    static Vector2? FindFreeArrow()
    {
        if (LevelContext.Instance is not { CanPlay: true } context)
            return null;
        int free = context.RemainingSegments.FirstOrDefault(context.IsSegmentRemovable, -1);
        return free < 0 ? null : BoardPlay.PlaceOfArrow(free);
    }

    /// <summary>Requests that were refused are logged as errors too, and are none here.</summary>
    void Hear(LogLevel level, string line)
    {
        if (line.Contains("Exception"))
            _faults.Enqueue(line);
    }
}
