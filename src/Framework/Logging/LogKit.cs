using Engine;

namespace TQ;

/// <summary>The framework's log. It works before anything is booted.</summary>
public static class LogKit
{
    static readonly Static<ILogger> _logger = new();

    static ILogger Logger => _logger.GetOrMake(static () => new DefaultLogger());

    public static void I(object? message) => Logger.Log($"{message}");

    public static void W(object? message) => Logger.Warning($"{message}");

    public static void E(object? message) => Logger.Error($"{message}");

    public static void Exception(Exception exception) => Logger.Exception(exception);

    /// <summary>Sends all further lines to the logger; null goes back to the default one.</summary>
    public static void SetLogger(ILogger? logger) => _logger.Value = logger ?? new DefaultLogger();
}
