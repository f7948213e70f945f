using Engine;

namespace Pelko;

/// <summary>The SDK's own database, which holds the properties.</summary>
/// <param name="folder">Where the player's files lie; those of the running game when left out.</param>
public sealed class PelkoDatabase(string? folder = null) : AppDatabase
{
    public override string DbName => "pelko";

    public override int Version => 1;

    public override IReadOnlyList<Func<SqliteTransaction, Task<bool>>> TableCreators => [SqlitePropertyStorage.CreateTable];

    public override string GetDatabaseDir() => Path.Combine(folder ?? Folders.Current.Persistent, "pelkosdk");

    protected override Task<bool> HasTables(SqliteDatabase database) => SqlitePropertyStorage.HasTable(database);
}
