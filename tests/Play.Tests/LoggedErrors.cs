using System.Collections.Concurrent;
using Engine;

namespace Play.Tests;

/// <summary>Collects the error lines of a game, from whatever thread, until the test's own thread asks.</summary>
sealed class LoggedErrors : IDisposable
{
    readonly ConcurrentQueue<string> _lines = [];
    readonly List<string> _expected = [];

    public LoggedErrors() => EngineLog.Written += Hear;

    public void Expect(string part) => _expected.Add(part);

    /// <exception cref="InvalidOperationException">Since the last call came errors that nobody expects.</exception>
    public void Check()
    {
        if (_lines.IsEmpty)
            return;
        List<string> unexpected = [];
        while (_lines.TryDequeue(out var line))
        {
            if (!_expected.Exists(line.Contains))
                unexpected.Add(line);
        }
        if (unexpected.Count > 0)
            throw new InvalidOperationException($"The game logged an error: {string.Join('\n', unexpected)}");
    }

    public void Dispose() => EngineLog.Written -= Hear;

    void Hear(LogLevel level, string line)
    {
        if (level == LogLevel.Error)
            _lines.Enqueue(line);
    }
}
