namespace Pelko.Norvex.Platform.Native;

/// <summary>A failure whose message says all at once: its code and what that means, what went wrong, what it was about, and the cause.</summary>
/// <typeparam name="TCode">All codes of its kind.</typeparam>
public abstract class CodedException<TCode>(
    TCode errorCode, string description, string message, IReadOnlyDictionary<string, string>? context = null, Exception? cause = null)
    : Exception(GetFullExceptionMessage(errorCode, description, message, context, cause), cause) where TCode : struct, Enum
{
    public TCode ErrorCode { get; } = errorCode;

    /// <summary>What it was about; empty where there is nothing to say.</summary>
    public IReadOnlyDictionary<string, string> Context { get; } = context ?? new Dictionary<string, string>();

    /// <summary>Writes all of it to the log, with the place where it was thrown.</summary>
    /// <param name="level">One of <see cref="SDK.Norvex.Logger.LogLevel"/>.</param>
    public void LogException(int level) => Log.Write(level, StackTrace is null ? Message : $"{Message}\nStackTrace: {StackTrace}", GetType().Name);

    static string GetFullExceptionMessage(TCode code, string description, string message, IReadOnlyDictionary<string, string>? context, Exception? cause)
    {
        string text = $"[{code}] {description}";
        if (message != "")
            text += ": " + message;
        if (context is { Count: > 0 })
            text += "\nContext: " + string.Join(", ", context.Select(static entry => $"{entry.Key}={entry.Value}"));
        if (cause is not null)
            text += "\nInnerException: " + cause.Message;
        return text;
    }
}
