/*
 * Serves LogKit until SetLogger is given another logger, and again after null; it holds no state,
 * so instances are interchangeable.
 */
using Engine;

namespace TQ;

/// <summary>Hands every line to the engine's log.</summary>
public sealed class DefaultLogger : ILogger
{
    public void Log(string message) => EngineLog.Info(message);

    public void Warning(string message) => EngineLog.Warning(message);

    public void Error(string message) => EngineLog.Error(message);

    public void Exception(Exception exception) => EngineLog.Exception(exception);
}
