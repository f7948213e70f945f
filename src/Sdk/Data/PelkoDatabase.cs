using Engine;

namespace Pelko;

/// <summary>The SDK's own database, which holds the properties.</summary>
public sealed class PelkoDatabase : AppDatabase
{
    public override string DbName => "pelko";

    public override int Version => 1;

    public override IReadOnlyList<Func<SqliteTransaction, Task<bool>>> TableCreators => [SqlitePropertyStorage.CreateTable];

    public override string GetDatabaseDir() => Path.Combine(Folders.Current.Persistent, "pelkosdk");
}
