/*
 * Keeps the catalogue of pictures and plays the game up to any of them. The private methods with a
 * sole Player parameter, in all parts of this class, are the moments, and their names are the
 * pictures' names. Make and Show both go through PlayUpTo, which looks a name up, starts a fresh
 * Player, runs the moment and hands the player on, to be saved as a file or shown in a window. A
 * moment therefore leaves the game standing just as it should be seen, and its last Wait or Step
 * decides what that is.
 */
using System.Diagnostics;
using System.Reflection;
using QXGame;
using TQ;

namespace Play.Tests;

/// <summary>A picture of one screen: each method here plays up to it, and what is shown then becomes "pictures/name.png".</summary>
static partial class Pictures
{
    const int WideWindow = 2600;

    /// <summary>
    /// Found by reflection, so a new moment needs no entry here. A helper stays out by having
    /// another parameter, as PlayOn has its theme; Make and Show stay out because they are public.
    /// A private helper that takes just a Player would become a picture too. Names are compared
    /// without regard to case, and two equal ones, also between a method and Gallery.Moments, make
    /// ToDictionary throw before any picture can be made.
    /// </summary>
    static readonly Dictionary<string, Action<Player>> _all =
        typeof(Pictures).GetMethods(BindingFlags.Static | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            .Where(static method => method.GetParameters() is [{ ParameterType: var type }] && type == typeof(Player))
            .Select(static method => KeyValuePair.Create(method.Name, method.CreateDelegate<Action<Player>>()))
            .Concat(Gallery.Moments).ToDictionary(StringComparer.OrdinalIgnoreCase);

    /// <summary>
    /// Both a picture of its own and the first step of the two message pictures.
    /// </summary>
    static void Start(Player player) => player.WaitForBoard();

    static void Message(Player player)
    {
        Start(player);
        MessagePage.Show();
        player.Step();
    }

    static void MessageOfUpdates(Player player)
    {
        Start(player);
        _ = UpdatePage.AsksAgain(canPlay: true);
        player.Step();
    }

    static void BoardEntry(Player player)
    {
        _ = new LevelScene(player, "level_60", playEnter: true);
        // Short on purpose: the board is still entering after 0.15 seconds.
        player.Wait(0.15);
    }

    static void BoardDark(Player player) => PlayOn(player, Theme.Dark);

    static void BoardLight(Player player) => PlayOn(player, Theme.Light);

    static void BoardRays(Player player)
    {
        var scene = new LevelScene(player, "level_60");
        scene.Play(BoardPlay.FindArrow(false));
        LevelScene.World.GridBoard.ShowAllHintLine(true);
        player.Step();
    }

    static void BoardHint(Player player)
    {
        var scene = new LevelScene(player, "level_60", Theme.Light);
        var arrow = scene.Arrow(BoardPlay.FindArrow(true));
        arrow.BeHinted();
        arrow.PlayHintAni();
        player.Wait(0.2);
    }

    static void BoardEnding(Player player)
    {
        var scene = new LevelScene(player, "level_60");
        scene.PlayAll();
        LevelScene.World.GridBoard.PlayNormalLevelEnding();
        player.Wait(0.4);
    }

    /// <summary>Some arrows have left, one is leaving, one stands at its blocker.</summary>
    static void PlayOn(Player player, Theme theme)
    {
        var scene = new LevelScene(player, "level_60", theme);
        // The arrow is looked for anew in each round, because the one before has left the board.
        for (int i = 0; i < 8; i++)
            scene.Play(BoardPlay.FindArrow(true));
        // Tapped 0.25 seconds before the blocked arrow, so this one has been leaving for 0.35
        // seconds when the picture is taken, and the other has moved for just 0.1.
        scene.Tap(BoardPlay.FindArrow(true));
        player.Wait(0.25);
        scene.Tap(BoardPlay.FindArrow(false));
        player.Wait(0.1);
    }

    static void AdsCover(Player player)
    {
        PlayOn(player, Theme.Light);
        // The cast gives the lambda its type; OpenSync takes other arguments for other popups, so
        // its parameter could not be inferred.
        App.UI.OpenSync<PlayingAdsPopup>((Action<bool>)(static _ => { }));
        App.UI.OpenSync<NotificationPopup>(App.Language.Translate(QxTranslationKey.RewardAdsFailedToLoad), 5f);
        player.Wait(1);
    }

    static void PiecesDark(Player player) => Gallery.Show(player, Theme.Dark);

    static void PiecesLight(Player player) => Gallery.Show(player, Theme.Light);

    static void PiecesArabic(Player player) => Gallery.Show(player, Theme.Dark, "ar");

    static void PiecesChinese(Player player) => Gallery.Show(player, Theme.Light, "zh-CN");

    /// <summary>Makes all pictures, or those named; a name that ends in "Wide" shows a wide window. Words from the first "--" on choose another screen, as for the game.</summary>
    public static int Make(string[] words)
    {
        // The names end at the first word with "--", and names.Length is then where the screen's
        // words begin. From "WinDark --screen 720x1600" come one name and two words for the
        // Player.
        var names = words.TakeWhile(static word => !word.StartsWith("--")).ToArray();
        bool isComplete = true;
        foreach (var name in names.Length > 0 ? names : [.. _all.Keys])
        {
            var watch = Stopwatch.StartNew();
            // The call stands to the right of "&=", which does not short-circuit, so the remaining
            // pictures are still made after one has failed; the exit code is then 1.
            isComplete &= PlayUpTo(name, words[names.Length..], (player, title) =>
            {
                var file = Path.Combine("pictures", $"{title}.png");
                // Judged by the title, which has the catalogue's spelling, so "winwide" gets the
                // wide window too.
                player.SavePicture(file, title.EndsWith("Wide") ? WideWindow : null);
                Console.WriteLine($"{file}  {watch.ElapsedMilliseconds} ms");
            });
        }
        return isComplete ? 0 : 1;
    }

    /// <summary>Opens a picture's moment in a window, where anybody can play on.</summary>
    public static int Show(string name, string[] screen) => PlayUpTo(name, screen, static (player, title) => player.Show(title)) ? 0 : 1;

    /// <returns>False, with the reason in the console, when it did not come to that moment or failed then.</returns>
    static bool PlayUpTo(string name, string[] screen, Action<Player, string> use)
    {
        if (!_all.TryGetValue(name, out var play))
        {
            Console.Error.WriteLine($"There is no picture '{name}', only {string.Join(", ", _all.Keys)}");
            return false;
        }
        // Starting the player, playing and saving are all inside, so a failure in any of them
        // costs this picture alone. The player is disposed before the next one starts.
        try
        {
            using var player = new Player(string.Join(' ', screen));
            play(player);
            // Finds the key as it is written in the catalogue, so the file is called
            // "HomeDark.png" even when "homedark" was asked for.
            use(player, _all.Keys.First(known => known.Equals(name, StringComparison.OrdinalIgnoreCase)));
            return true;
        }
        catch (Exception failure)
        {
            Console.Error.WriteLine($"{name}: {failure}");
            return false;
        }
    }
}
