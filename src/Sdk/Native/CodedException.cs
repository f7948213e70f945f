namespace Pelko.Norvex.Platform.Native;

/// <summary>A failure whose message says all at once: its code, what went wrong, what it was about, and the cause.</summary>
public abstract class CodedException(Enum code, string description, string? message, IReadOnlyDictionary<string, string>? context, Exception? cause)
    : Exception(Format(code, description, message, context, cause), cause)
{
    /// <summary>What it was about. Never null.</summary>
    public IReadOnlyDictionary<string, string> Context { get; } = context ?? new Dictionary<string, string>();

    /// <summary>Writes it to the log as an error, with the place where it began.</summary>
    public void LogException() =>
        Log.Error((StackTrace ?? InnerException?.StackTrace) is { } trace ? $"{Message}\nStackTrace: {trace}" : Message, GetType().Name);

    static string Format(Enum code, string description, string? message, IReadOnlyDictionary<string, string>? context, Exception? cause)
    {
        string text = $"[{code}] {description}";
        if (!string.IsNullOrEmpty(message))
            text += ": " + message;
        if (context is { Count: > 0 })
            text += "\nContext: " + string.Join(", ", context.Select(static entry => $"{entry.Key}={entry.Value}"));
        if (cause is not null)
            text += "\nInnerException: " + cause.Message;
        return text;
    }
}
