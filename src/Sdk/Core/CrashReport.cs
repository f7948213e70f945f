using System.Collections.Concurrent;
using Engine;

namespace Pelko;

/// <summary>Facts that help to understand a crash. They stay in memory until one comes, and then go to the log with it.</summary>
sealed class CrashReport : IDisposable
{
    static readonly Static<CrashReport> _current = new();

    readonly ConcurrentDictionary<string, string> _facts = [];

    CrashReport() => AppDomain.CurrentDomain.UnhandledException += Write;

    public static CrashReport Instance => _current.GetOrMake(static () => new CrashReport());

    /// <summary>A fact of the same name is replaced.</summary>
    public void Note(string key, string value) => _facts[key] = value;

    public void Dispose() => AppDomain.CurrentDomain.UnhandledException -= Write;

    void Write(object sender, UnhandledExceptionEventArgs crash) =>
        Log.Fatal($"The program ends by a fault. Known: {_facts.ToFullString()}", nameof(CrashReport), crash.ExceptionObject as Exception);
}
