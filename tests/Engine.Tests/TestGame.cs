namespace Engine.Tests;

/// <summary>A game without a picture on folders of its own, which go with it.</summary>
public abstract class TestGame : IDisposable
{
    static TestGame() => Template.Register(typeof(TestGame).Assembly);

    protected TestGame()
    {
        Home = Directory.CreateTempSubdirectory("engine-tests-").FullName;
        Stage = new Stage(new StageSettings(new ScreenSpec(), new Folders(Home + "/player", Home + "/temporary", Home + "/assets"), DateTimeOffset.UnixEpoch));
        EngineLog.Written += Log;
    }

    protected string Home { get; }

    protected Stage Stage { get; private set; }

    /// <summary>The warnings and errors so far.</summary>
    protected List<string> Logged { get; } = [];

    protected void Frames(int count = 1, double seconds = 1 / 60.0)
    {
        for (int i = 0; i < count; i++)
            Stage.Step(seconds);
    }

    /// <summary>Writes a file below the assets folder.</summary>
    protected void Asset(string path, string text)
    {
        var file = Path.Combine(Home, "assets", path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    /// <summary>Ends the game and begins another on the same folders.</summary>
    protected void Restart(StageSettings? settings = null)
    {
        settings ??= Stage.Settings;
        Stage.Dispose();
        Stage = new Stage(settings);
    }

    /// <summary>Steps frames until the task has ended, and passes on its failure.</summary>
    protected void Wait(Task task)
    {
        for (var end = DateTime.UtcNow.AddSeconds(20); !task.IsCompleted && DateTime.UtcNow < end; Thread.Sleep(1))
            Frames();
        if (!task.IsCompleted)
            throw new TimeoutException("The task did not end");
        task.GetAwaiter().GetResult();
    }

    /// <summary>Steps frames until the task has ended, and gives its result or failure.</summary>
    protected T Wait<T>(Task<T> task)
    {
        Wait((Task)task);
        return task.Result;
    }

    public virtual void Dispose()
    {
        EngineLog.Written -= Log;
        Stage.Dispose();
        Directory.Delete(Home, true);
        GC.SuppressFinalize(this);
    }

    void Log(LogLevel level, string line)
    {
        if (level < LogLevel.Warning)
            return;
        lock (Logged)
            Logged.Add(line);
    }
}
