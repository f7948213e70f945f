namespace Pelko;

/// <summary>One named call to the database engine with its arguments.</summary>
/// <remarks>On phones the engine belongs to the system's own side of the program, and only names and plain values cross that border.</remarks>
public sealed record MethodCall(string method, IReadOnlyDictionary<string, object?> arguments);

/// <summary>A database engine that answers named calls. It is only ever called from one thread.</summary>
public interface ISqlitePlugin
{
    /// <exception cref="DatabaseException">The engine refused the call.</exception>
    object? Invoke(MethodCall call);
}
