using System.Diagnostics;

namespace Engine;

/// <summary>Tasks that the end of the game waits for.</summary>
sealed class LastTasks(Stage stage)
{
    /// <summary>In seconds. Nobody waits longer for a window to close.</summary>
    const double Patience = 2;

    int _running;

    public async Task Add(Task task)
    {
        _running++;
        try
        {
            await task;
        }
        finally
        {
            _running--;
        }
    }

    /// <summary>Steps the game, undrawn, until the tasks are done or nobody would wait any longer.</summary>
    public void Finish()
    {
        var watch = Stopwatch.StartNew();
        for (double last = 0, now; _running > 0 && last < Patience; last = now)
        {
            stage.Posts.WaitForOthers(TimeSpan.FromMilliseconds(1));
            now = watch.Elapsed.TotalSeconds;
            stage.Step(now - last);
        }
        if (_running > 0)
            EngineLog.Warning($"The game ended before {_running} of its last tasks");
    }
}
