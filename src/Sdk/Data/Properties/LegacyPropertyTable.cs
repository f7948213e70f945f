namespace Pelko;

/// <summary>Takes over, once, what an older program stored in the file "pelkosdk.db". Values stored since then win.</summary>
public sealed class LegacyPropertyTable(AppDatabase target, string folder)
{
    const string Tag = "LegacyProperty";

    static readonly PropertyKey _migrated = PropertyKey.General("legacy_migrated", "", "legacy_app_property");

    readonly string _path = Path.Combine(folder, "pelkosdk.db");

    /// <summary>A failure is logged, and the next start tries again.</summary>
    public async Task Migrate()
    {
        if (!File.Exists(_path))
            return;
        try
        {
            var storage = new SqlitePropertyStorage(target);
            if (await storage.GetProperty(_migrated).ConfigureAwait(false) is not null)
                return;
            Log.I("Legacy Property Data Migrate Start", Tag);
            var rows = await Read().ConfigureAwait(false);
            await storage.Import([.. rows, PropertyEntity.From(_migrated, PropertyText.From(true))]).ConfigureAwait(false);
            Log.I(rows.Count == 0 ? "Legacy Property Data Migrate No Data" : "Legacy Property Data Migrate Success", Tag);
        }
        catch (Exception e)
        {
            Log.E("CheckAndSetupMigrateData error!", Tag, e);
        }
    }

    async Task<IReadOnlyList<PropertyEntity>> Read()
    {
        var old = await SqliteDatabase.Open(_path, new OpenDatabaseOptions { ReadOnly = true }).ConfigureAwait(false);
        try
        {
            var rows = await old.RawQuery("SELECT k, v, \"group\" AS g, usage AS u, tag AS t, scope AS s, upt FROM properties").ConfigureAwait(false);
            return rows.Select(PropertyEntity.FromRow).ToList();
        }
        finally
        {
            await old.Close().ConfigureAwait(false);
        }
    }
}
