using Engine;
using Pelko;
using QXGame;
using TQ;

namespace Desktop;

/// <summary>Puts the game on its stage. The window and the tests both begin here.</summary>
public static class GameStart
{
    /// <param name="user">Where the player's files lie.</param>
    public static StageSettings Settings(LaunchOptions options, string user, DateTimeOffset? start = null) =>
        new(options.Screen, new Folders(user, Path.Combine(user, "temporary"), FindAssets(options.Loose)), start, options.Rest);

    /// <exception cref="HostException">The program's own files are missing or damaged.</exception>
    public static void Run(Stage stage)
    {
        RunUnheard(stage);
        Telemetry.Begin();
    }

    /// <summary>The game alone, of which nothing is told.</summary>
    /// <inheritdoc cref="Run"/>
    public static void RunUnheard(Stage stage)
    {
        FirstRecords.WarmUp();
        PlayGamesPlatform.Instance = new LocalGames();
        PelkoSdk.OpenLog();
        LifecycleManager.Instance.Init();
        SdkStorage.Open();
        SampleAds.Begin();
        DebugPanel.LeadTo(QxDebug.ShowPanel);
        try
        {
            Boot.Start(typeof(Root).Assembly, typeof(Pelko.VFX.FlyingItemController).Assembly, typeof(QxDebug).Assembly);
        }
        catch (AssetException fault)
        {
            throw new HostException($"Files of the game are missing or damaged.\nPlease install it again.\n\n{fault.Message}");
        }
    }

    /// <summary>The packed assets beside the program, else the authored ones of the source tree around it.</summary>
    static string FindAssets(bool loose)
    {
        var beside = Path.Combine(AppContext.BaseDirectory, "Assets");
        if (!loose && Directory.Exists(beside))
            return beside;
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory).Parent; folder is not null; folder = folder.Parent)
        {
            var assets = Path.Combine(folder.FullName, "Assets");
            if (File.Exists(Path.Combine(assets, "packages.json")))
                return assets;
        }
        return beside;
    }
}
