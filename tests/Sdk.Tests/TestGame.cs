using Engine;

namespace Pelko.Tests;

/// <summary>A game without a picture, with a user folder of its own and a clock that the test steps.</summary>
sealed class TestGame : IDisposable
{
    readonly string[] _arguments;
    readonly bool _keepFolder;
    Stage _stage;

    public TestGame(string? folder = null, params string[] arguments)
    {
        (_arguments, _keepFolder) = (arguments, folder is not null);
        Folder = folder ?? Directory.CreateTempSubdirectory("sdk-tests-").FullName;
        _stage = Open();
    }

    public string Folder { get; }

    public void Step(double milliseconds = 16)
    {
        for (double left = milliseconds; left > 0; left -= 16)
            _stage.Step(Math.Min(left, 16) / 1000);
    }

    /// <summary>Steps until something is so that other threads work on.</summary>
    public void Until(Func<bool> condition)
    {
        for (var watch = System.Diagnostics.Stopwatch.StartNew(); !condition(); Thread.Sleep(1))
        {
            Assert.True(watch.Elapsed.TotalSeconds < 20, "Waited in vain");
            Step();
        }
    }

    public void Finish(Task task)
    {
        Until(() => task.IsCompleted);
        task.GetAwaiter().GetResult();
    }

    public T Finish<T>(Task<T> task)
    {
        Finish((Task)task);
        return task.Result;
    }

    public void Pause(bool paused) => _stage.Pause(paused);

    public void Focus(bool focused) => _stage.Focus(focused);

    /// <summary>Ends the game and begins another with the same files.</summary>
    public void Restart()
    {
        _stage.Dispose();
        _stage = Open();
    }

    public void Dispose()
    {
        _stage.Dispose();
        if (!_keepFolder && Directory.Exists(Folder))
            Directory.Delete(Folder, recursive: true);
    }

    Stage Open() => new(new StageSettings(new ScreenSpec(), new Folders(Folder, Path.Combine(Folder, "tmp"), Folder), Arguments: _arguments));
}

/// <summary>Hears the SDK's log lines while it lives.</summary>
sealed class LogWatch : IDisposable
{
    readonly List<LogRecord> _records = [];

    public LogWatch() => Log.AddTracker(Add);

    public IReadOnlyList<string> Of(string tag)
    {
        lock (_records)
            return _records.Where(r => r.Tag == tag).Select(r => r.Message).ToList();
    }

    public void Dispose() => Log.RemoveTracker(Add);

    void Add(LogRecord record)
    {
        lock (_records)
            _records.Add(record);
    }
}
