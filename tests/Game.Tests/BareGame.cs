using Engine;
using Pelko;
using QXGame;
using TQ;

namespace Game.Tests;

/// <summary>The kits, the player's stored values and the real assets, without any screen or level.</summary>
sealed class BareGame : IDisposable
{
    readonly string _player = Directory.CreateTempSubdirectory("bare-game-").FullName;
    readonly ScreenSpec _screen;
    Stage _stage;

    public BareGame(ScreenSpec? screen = null)
    {
        _screen = screen ?? new ScreenSpec();
        _stage = Open();
    }

    /// <summary>What the player has stored under one of <see cref="DataPropertyKeys"/>.</summary>
    public static string Stored(string key) => PelkoProperty.Instance.GetString(PropertyKey.General(key));

    public static void Store(string key, string text) => PelkoProperty.Instance.SetString(PropertyKey.General(key), text);

    /// <summary>Opens the packages and reads the game's own settings.</summary>
    public void LoadSettings()
    {
        OpenPackages();
        Wait(GlobalSettings.Instance.Init());
    }

    public void OpenPackages()
    {
        Wait(Clock.Until(static () => App.Res.TryGetPackage("Default") is not null));
        App.Res.SetDefaultPackage(App.Res.TryGetPackage("Default"));
        Wait(App.Res.InitOfflinePackage(QXGameConfig.Instance.gamePlayPackageSetting.packageName)!);
    }

    /// <summary>Ends the game and begins another with the same player.</summary>
    public void Restart()
    {
        _stage.Dispose();
        _stage = Open();
    }

    public void Step() => _stage.Step(1 / 60.0);

    /// <summary>Steps frames until the task has ended, and passes on its failure.</summary>
    public void Wait(Task task)
    {
        for (var end = DateTime.UtcNow.AddSeconds(20); !task.IsCompleted && DateTime.UtcNow < end; Thread.Sleep(1))
            _stage.Step(1 / 60.0);
        Assert.True(task.IsCompleted, "The task did not end");
        task.GetAwaiter().GetResult();
    }

    public void Dispose()
    {
        _stage.Dispose();
        Directory.Delete(_player, true);
    }

    Stage Open()
    {
        var stage = new Stage(new StageSettings(_screen, new Folders(_player, _player + "/temporary", AuthoredAssets.Folder)));
        SdkStorage.Open();
        new Node("App").Add<App>();
        return stage;
    }
}
