using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using System.Runtime.InteropServices;
using Desktop;
using Engine;
using Pelko;
using Play.Tests;
using QXGame;
using SDL;
using TQ;
using static SDL.SDL3;

namespace Benchmarks;

/// <summary>
/// Plays with a mouse in a real window for some minutes, from the first start through all pages, and lists the frames that took the main
/// thread long. Only its own work counts, for a busy machine lets any frame wait. Linux alone tells that.
/// </summary>
sealed unsafe class PlayedFrames
{
    /// <summary>Argument of the measured process, before the minutes.</summary>
    public const string Game = "play-game";

    const double Long = 16, TooLong = 33, FirstMinute = 60;
    const int ThreadTime = 3;

    /// <summary>Seconds. A board is left alone now and then: 10 s later the hint comes in, and then nothing may be drawn.</summary>
    const float Settling = 12, Resting = 20;

    /// <summary>All that may have to be pressed on the way to the next board.</summary>
    static readonly string[] _ways =
    [
        "SampleAd/content/safe_area/btn_close", "btn_rating_close", "GetHintPopup/root/btn_close", "btn_collect", "LevelFailedPopup/root/content/btn_ad_continue",
        "btn_restart", "DailyChallengeAwardsView/root/btn_return", "AchievementsView/root/btn_back", "btn_back", "DailyChallengeView/root/btn_close", "btn_play",
    ];

    readonly List<(double Second, double Work, string Place)> _frames = [];
    readonly IEnumerator<float> _play;
    readonly double _end;
    string _step = "start";
    double _worked, _due;
    int _pictures, _restless;

    PlayedFrames(double minutes)
    {
        _end = minutes * 60;
        _play = Play().GetEnumerator();
        _worked = Worked();
        Stage.Current.FrameSettled += Count;
    }

    static LevelContext? Level => LevelContext.Instance;

    static bool HasBoard =>
        Level is { CanPlay: true, RemainingSegments.Count: > 0, Lives: > 0 } && !LevelWorld.Instance.IsLevelSwitching && App.UI.GetTopUI() is InGameView or TutorialView;

    public static int Run(string minutes)
    {
        using var game = Process.Start(ColdStart.Publish(), [Game, minutes]);
        game.WaitForExit();
        return game.ExitCode;
    }

    public static int RunGame(string minutes)
    {
        var folder = Directory.CreateTempSubdirectory("played-frames-").FullName;
        SdkStorage.Begin(folder);
        PlayedFrames? frames = null;
        WindowHost.Run("Arrows", GameStart.Settings(LaunchOptions.Parse([]), folder), stage =>
        {
            GameStart.Run(stage);
            frames = new PlayedFrames(double.Parse(minutes, CultureInfo.InvariantCulture));
        });
        frames!.Print();
        Directory.Delete(folder, true);
        return 0;
    }

    /// <summary>One frame's work reaches from here to here: what follows the picture belongs to the next.</summary>
    void Count()
    {
        double worked = Worked();
        _pictures += Stage.Current.NeedsPicture ? 1 : 0;
        _frames.Add((RealClock.Now, worked - _worked, _step));
        if (RealClock.Now >= _end)
            Host.Quit();
        else if (RealClock.Now >= _due && _play.MoveNext())
            _due = RealClock.Now + _play.Current;
        _worked = Worked();
    }

    void Print()
    {
        foreach (var (second, work, place) in _frames.Where(static frame => frame.Work > Long))
            Console.WriteLine($"{second,7:F1} s{work,8:F1} ms   {place}");
        var later = _frames.Where(static frame => frame.Second > FirstMinute).ToArray();
        Console.WriteLine($"{_frames.Count} frames, {_frames.Sum(static frame => frame.Work) / 1000:F1} s of work; longest {_frames.Max(static frame => frame.Work):F1} ms");
        Console.WriteLine($"after the first minute: {later.Count(static frame => frame.Work > Long)} over {Long} ms, {later.Count(static frame => frame.Work > TooLong)} over {TooLong} ms");
        Console.WriteLine($"{_pictures} pictures, {_restless} of them of boards that nobody touched");
    }

    /// <summary>Gives the seconds to wait after each touch.</summary>
    IEnumerable<float> Play()
    {
        for (int round = 1; ; round++)
        {
            while (!HasBoard)
            {
                PressAny(_ways);
                yield return 0.6f;
            }
            foreach (string button in OnTheWay(round))
            {
                Press(button);
                yield return 1.2f;
            }
            if (round % 8 == 1 && round > 1)
            {
                yield return Settling;
                int before = _pictures;
                yield return Resting;
                _restless += _pictures - before;
            }
            bool loses = round % 8 == 6;
            while (HasBoard)
            {
                int arrow = Level!.RemainingSegments.FirstOrDefault(id => Level.IsSegmentRemovable(id) != loses, Level.RemainingSegments.First());
                _step = $"round {round}, {Level.RemainingSegments.Count} arrows";
                Click(LevelWorld.Instance.LevelCamera.levCamera.WorldToScreen(Level.GetPointPosition(Level.GetSegmentConfig(arrow)!.points[0])));
                yield return loses ? 0.8f : 0.25f;
            }
        }
    }

    static string[] OnTheWay(int round) => (round % 8) switch
    {
        2 => ["btn_theme", "btn_theme"],
        3 => ["btn_home", "btn_settings", "btn_achievement", "AchievementsView/root/btn_back", "btn_back", "btn_play"],
        4 => ["btn_hash", "btn_hash"],
        5 => ["btn_hint", "GetHintPopup/root/btn_close"],
        7 => ["btn_home", "btn_daily_challenge", "btn_trophy", "btn_return", "DailyChallengeView/root/btn_close", "btn_play"],
        _ => [],
    };

    void PressAny(string[] buttons)
    {
        foreach (string button in buttons)
        {
            if (Press(button))
                return;
        }
    }

    bool Press(string button)
    {
        if (Player.Find(button) is not { } node)
            return false;
        _step = $"{App.UI?.GetTopUI()?.GetType().Name}: {button}";
        Click(Player.PlaceOf(node));
        return true;
    }

    static void Click(Vector2 place)
    {
        int count, width, height;
        var windows = SDL_GetWindows(&count);
        SDL_GetWindowSize(windows[0], &width, &height);
        SDL_free(windows);
        var at = Letterbox.Fit(Stage.Current.Settings.Screen, width, height).ToWindow(place.X, place.Y);
        foreach (var type in (SDL_EventType[])[SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP])
        {
            var click = new SDL_Event { button = new SDL_MouseButtonEvent { type = type, button = 1, x = at.X, y = at.Y } };
            SDL_PushEvent(&click);
        }
    }

    /// <summary>Milliseconds that this thread has worked so far.</summary>
    static double Worked()
    {
        long* time = stackalloc long[2];
        GetTime(ThreadTime, time);
        return time[0] * 1e3 + time[1] / 1e6;
    }

    [DllImport("libc", EntryPoint = "clock_gettime")]
    static extern int GetTime(int clock, long* time);
}
