namespace Pelko;

/// <summary>How a database is opened. The callbacks run in the order in which they stand here.</summary>
public sealed class OpenDatabaseOptions
{
    /// <summary>The form of the tables that the program expects; none leaves the stored version alone.</summary>
    public int? Version { get; init; }

    /// <summary>Before anything else. A failure is logged, and the opening goes on.</summary>
    public Func<SqliteDatabase, Task>? OnConfigure { get; init; }

    /// <summary>For a database without a version, in the transaction that sets it.</summary>
    public Func<SqliteTransaction, int, Task>? OnCreate { get; init; }

    /// <summary>From an older version to the wanted one, in the transaction that sets it.</summary>
    public Func<SqliteTransaction, int, int, Task>? OnUpgrade { get; init; }

    /// <summary>From a newer version. Without it the file is set aside and an empty database is opened.</summary>
    public Func<SqliteTransaction, int, int, Task>? OnDowngrade { get; init; }

    public Func<SqliteDatabase, Task>? OnOpen { get; init; }

    public bool ReadOnly { get; init; }

    /// <summary>Opening the same file again then gives the same connection.</summary>
    public bool SingleInstance { get; init; } = true;
}
