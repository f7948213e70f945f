namespace Pelko.Norvex.Platform.Native;

/// <summary>A failure whose message says all at once: its code and what that means, what went wrong, what it was about, and the cause.</summary>
public abstract class CodedException(string code, string description, string message, IReadOnlyDictionary<string, string>? context, Exception? cause)
    : Exception(Format(code, description, message, context, cause), cause)
{
    static string Format(string code, string description, string message, IReadOnlyDictionary<string, string>? context, Exception? cause)
    {
        string text = $"[{code}] {description}: {message}";
        if (context is { Count: > 0 })
            text += "\nContext: " + string.Join(", ", context.Select(static entry => $"{entry.Key}={entry.Value}"));
        if (cause is not null)
            text += "\nInnerException: " + cause.Message;
        return text;
    }
}
