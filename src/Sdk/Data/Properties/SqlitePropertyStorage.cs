namespace Pelko;

/// <summary>Keeps properties in the table "properties" of a database.</summary>
public sealed class SqlitePropertyStorage(AppDatabase appDatabase) : IPropertyStorage
{
    const string Table = "properties";

    /// <summary>Makes the table in a new database.</summary>
    public static async Task<bool> CreateTable(SqliteTransaction transaction)
    {
        string[] statements =
        [
            "CREATE TABLE IF NOT EXISTS properties (k TEXT PRIMARY KEY,v TEXT DEFAULT '',g TEXT DEFAULT '',u INTEGER DEFAULT 0," +
                "t TEXT DEFAULT '',s INTEGER DEFAULT 0,upt INTEGER DEFAULT 0);",
            "CREATE INDEX property_idx ON properties (k);",
            "CREATE INDEX property_group_idx ON properties (g);",
            "CREATE INDEX property_usage_idx ON properties (u);",
        ];
        foreach (string statement in statements)
            await transaction.Execute(statement).ConfigureAwait(false);
        return true;
    }

    /// <summary>Whether the table is there with all its columns.</summary>
    public static async Task<bool> HasTable(SqliteExecutor executor)
    {
        var found = await executor.RawQuery(
            "SELECT count(*) AS columns FROM pragma_table_info('properties') WHERE name IN ('k', 'v', 'g', 'u', 't', 's', 'upt')").ConfigureAwait(false);
        return found[0]["columns"] is 7L;
    }

    public async Task<bool> SetProperty(PropertyKey key, string text) => await Write(Database, key, text).ConfigureAwait(false) != 0;

    public async Task<string?> GetProperty(PropertyKey key)
    {
        var found = await Select("k = ?", key.Key).ConfigureAwait(false);
        return found.GetValueOrDefault(key);
    }

    public Task<string> GetOrCreateProperty(PropertyKey key, string ifAbsent) => appDatabase.RunInTransaction(async transaction =>
    {
        var found = await transaction.Query(Table, where: "k = ?", whereArgs: [key.Key]).ConfigureAwait(false);
        if (found.Count > 0)
            return PropertyEntity.FromRow(found[0]).Value;
        await Write(transaction, key, ifAbsent).ConfigureAwait(false);
        return ifAbsent;
    });

    public async Task<Dictionary<PropertyKey, string>> GetProperties(IEnumerable<PropertyKey> keys)
    {
        object?[] wanted = keys.Select(key => (object?)key.Key).ToArray();
        return await Select($"k IN ({string.Join(", ", wanted.Select(_ => "?"))})", wanted).ConfigureAwait(false);
    }

    public async Task<bool> SetProperties(IReadOnlyDictionary<PropertyKey, string> texts)
    {
        await WriteAll([.. texts.Select(entry => PropertyEntity.From(entry.Key, entry.Value))], ConflictAlgorithm.Replace).ConfigureAwait(false);
        return true;
    }

    /// <summary>Adds rows as they are, all or none. A key that is stored already keeps its value.</summary>
    public Task Import(IReadOnlyCollection<PropertyEntity> rows) => WriteAll(rows, ConflictAlgorithm.Ignore);

    public Task<Dictionary<PropertyKey, string>> GetPropertiesByTag(string tag) => Select("t = ?", tag);

    public Task<Dictionary<PropertyKey, string>> GetPropertiesByUsage(PropertyUsage usage) => Select("u = ?", (int)usage);

    public async Task<bool> RemoveProperty(PropertyKey key) =>
        await Database.Delete(Table, "k = ?", [key.Key]).ConfigureAwait(false) > 0;

    public Task<IReadOnlyCollection<PropertyKey>> RemoveAllWithTag(string tag) => appDatabase.RunInTransaction(async transaction =>
    {
        var rows = await transaction.Query(Table, where: "t = ?", whereArgs: [tag]).ConfigureAwait(false);
        await transaction.Delete(Table, "t = ?", [tag]).ConfigureAwait(false);
        return (IReadOnlyCollection<PropertyKey>)ToTexts(rows).Keys;
    });

    public Task<Dictionary<PropertyKey, string>> LoadAllProperties() => Select(null);

    public async Task<bool> ClearProperties()
    {
        await Database.Delete(Table).ConfigureAwait(false);
        return true;
    }

    SqliteDatabase Database => appDatabase.GetDatabase();

    static Task<long> Write(SqliteExecutor executor, PropertyKey key, string text) =>
        executor.Insert(Table, PropertyEntity.From(key, text).ToRow(), conflictAlgorithm: ConflictAlgorithm.Replace);

    /// <summary>A file that shows damage is mended, and then written to again.</summary>
    async Task WriteAll(IReadOnlyCollection<PropertyEntity> rows, ConflictAlgorithm conflict)
    {
        try
        {
            await Commit(rows, conflict).ConfigureAwait(false);
        }
        catch (DatabaseException e) when (e.IsDamaged)
        {
            await appDatabase.Close().ConfigureAwait(false);
            await appDatabase.InitDatabase().ConfigureAwait(false);
            await Commit(rows, conflict).ConfigureAwait(false);
        }
    }

    Task Commit(IEnumerable<PropertyEntity> rows, ConflictAlgorithm conflict)
    {
        var batch = Database.Batch();
        foreach (var row in rows)
            batch.Insert(Table, row.ToRow(), conflictAlgorithm: conflict);
        return batch.Commit(noResult: true);
    }

    async Task<Dictionary<PropertyKey, string>> Select(string? where, params object?[] arguments) =>
        ToTexts(await Database.Query(Table, where: where, whereArgs: arguments).ConfigureAwait(false));

    static Dictionary<PropertyKey, string> ToTexts(QueryResult rows)
    {
        var texts = new Dictionary<PropertyKey, string>(rows.Count);
        foreach (var entity in rows.Select(PropertyEntity.FromRow))
            texts[PropertyKey.From(entity)] = entity.Value;
        return texts;
    }
}
