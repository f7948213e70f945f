namespace Pelko;

/// <summary>An open SQLite database. Statements outside a transaction wait until an open one has ended.</summary>
public sealed class SqliteDatabase : SqliteExecutor
{
    readonly SqliteTransport _transport;
    readonly SemaphoreSlim _rawLock = new(1, 1);
    int _id;
    int _lastTransactionId;

    SqliteDatabase(string path, OpenDatabaseOptions options, SqliteTransport transport)
    {
        Path = path;
        Options = options;
        _transport = transport;
    }

    public string Path { get; }

    public OpenDatabaseOptions Options { get; }

    public bool IsOpen { get; private set; }

    /// <summary>After waiting this long for a transaction to end, <see cref="LockWarningCallback"/> is called once.</summary>
    public TimeSpan? LockWarningDuration { get; set; }

    public Action? LockWarningCallback { get; set; }

    /// <exception cref="DatabaseException">The file can't be opened, or a callback failed; the database is then closed.</exception>
    public static async Task<SqliteDatabase> Open(string path, OpenDatabaseOptions? options = null, SqliteTransport? transport = null)
    {
        var database = new SqliteDatabase(path, options ?? new(), transport ?? SqliteTransport.Shared);
        if (database.Options.Version == 0)
            throw new ArgumentException("Version cannot be set to 0 in OpenDatabase");
        await database.Connect().ConfigureAwait(false);
        try
        {
            await database.Prepare().ConfigureAwait(false);
        }
        catch (Exception e)
        {
            Log.E($"Error {e.Message} during open, closing...");
            await database.Close().ConfigureAwait(false);
            throw;
        }
        return database;
    }

    /// <summary>Commits when the action returns and rolls back when it throws. Inside, use only the transaction.</summary>
    public async Task<T> Transaction<T>(Func<SqliteTransaction, Task<T>> action, bool exclusive = false)
    {
        var transaction = await BeginTransaction(exclusive).ConfigureAwait(false);
        try
        {
            var result = await action(transaction).ConfigureAwait(false);
            transaction.Successful = true;
            return result;
        }
        finally
        {
            await EndTransaction(transaction).ConfigureAwait(false);
        }
    }

    /// <summary>Everything else on this database waits until <see cref="EndTransaction"/>.</summary>
    public async Task<SqliteTransaction> BeginTransaction(bool exclusive = false)
    {
        await TakeLock().ConfigureAwait(false);
        try
        {
            var begin = Statement(exclusive ? "BEGIN EXCLUSIVE" : "BEGIN IMMEDIATE", null);
            begin["inTransactionChange"] = true;
            await SendNow("execute", begin).ConfigureAwait(false);
            return new SqliteTransaction(this) { TransactionId = ++_lastTransactionId };
        }
        catch
        {
            _rawLock.Release();
            throw;
        }
    }

    /// <summary>Commits a successful transaction and rolls back any other.</summary>
    public async Task EndTransaction(SqliteTransaction transaction)
    {
        if (transaction.Closed)
            return;
        transaction.Closed = true;
        try
        {
            if (transaction.Successful)
                await Commit().ConfigureAwait(false);
            else
                await Rollback().ConfigureAwait(false);
        }
        finally
        {
            _rawLock.Release();
        }
    }

    /// <summary>All statements take effect together; with <paramref name="continueOnError"/>, all that don't fail.</summary>
    public override Task<IReadOnlyList<BatchResult>> ApplyBatch(SqliteBatch batch, bool noResult = false, bool continueOnError = false) =>
        Transaction(transaction => transaction.ApplyBatch(batch, noResult, continueOnError));

    public async Task<int> GetVersion() => await ReadVersion(this).ConfigureAwait(false);

    /// <summary>Waits for an open transaction. Closing twice does nothing.</summary>
    public async Task Close()
    {
        await TakeLock().ConfigureAwait(false);
        try
        {
            if (!IsOpen)
                return;
            IsOpen = false;
            await SendNow("closeDatabase", new() { ["force"] = false }).ConfigureAwait(false);
        }
        finally
        {
            _rawLock.Release();
        }
    }

    protected internal override async Task<object?> Send(string method, Dictionary<string, object?> arguments)
    {
        await TakeLock().ConfigureAwait(false);
        try
        {
            return await SendNow(method, arguments).ConfigureAwait(false);
        }
        finally
        {
            _rawLock.Release();
        }
    }

    internal Task<object?> SendNow(string method, Dictionary<string, object?> arguments)
    {
        arguments["id"] = _id;
        return _transport.Send(new MethodCall(method, arguments));
    }

    async Task Connect()
    {
        object? answer = await _transport.Send(new("openDatabase", new Dictionary<string, object?>
        {
            ["path"] = Path,
            ["readOnly"] = Options.ReadOnly,
            ["singleInstance"] = Options.SingleInstance,
        })).ConfigureAwait(false);
        var details = answer as IReadOnlyDictionary<string, object?>;
        _id = (details is null ? answer : details["id"]) as int? ?? throw new DatabaseException("open_failed", "No database ID returned");
        IsOpen = true;
        if (details?["recoveredInTransaction"] is true)
            await Rollback().ConfigureAwait(false);
        Log.I("Opened database with id: " + _id);
    }

    async Task Prepare()
    {
        if (Options.OnConfigure is not null)
            await Configure(Options.OnConfigure).ConfigureAwait(false);
        if (Options.Version is { } wanted)
        {
            if (Options.OnDowngrade is null && await GetVersion().ConfigureAwait(false) > wanted)
                await StartAfresh().ConfigureAwait(false);
            await Transaction(transaction => ChangeVersion(transaction, wanted)).ConfigureAwait(false);
        }
        if (Options.OnOpen is not null)
            await Options.OnOpen(this).ConfigureAwait(false);
        Log.I($"Opened database with Version: {Options.Version}");
    }

    async Task Configure(Func<SqliteDatabase, Task> configure)
    {
        try
        {
            await configure(this).ConfigureAwait(false);
        }
        catch (Exception e) when (e is not DatabaseException { IsDamaged: true })
        {
            Log.E("Error during OnConfigure: " + e.Message);
        }
    }

    async Task StartAfresh()
    {
        await Close().ConfigureAwait(false);
        string kept = DatabaseFiles.SetAside(Path, "newer");
        Log.W($"The database comes from a newer program. It is kept as {kept}, and an empty one is opened.");
        await Connect().ConfigureAwait(false);
        if (Options.OnConfigure is not null)
            await Configure(Options.OnConfigure).ConfigureAwait(false);
    }

    async Task<bool> ChangeVersion(SqliteTransaction transaction, int wanted)
    {
        int stored = await ReadVersion(transaction).ConfigureAwait(false);
        if (stored == wanted)
            return false;
        var change = stored switch
        {
            0 => Options.OnCreate?.Invoke(transaction, wanted),
            _ when stored < wanted => Options.OnUpgrade?.Invoke(transaction, stored, wanted),
            _ => Options.OnDowngrade?.Invoke(transaction, stored, wanted),
        };
        await (change ?? Task.CompletedTask).ConfigureAwait(false);
        await transaction.Execute($"PRAGMA user_version = {wanted}").ConfigureAwait(false);
        return true;
    }

    static async Task<int> ReadVersion(SqliteExecutor executor)
    {
        var rows = await executor.RawQuery("PRAGMA user_version").ConfigureAwait(false);
        return Convert.ToInt32(rows[0]["user_version"]);
    }

    async Task Commit()
    {
        try
        {
            await End("COMMIT").ConfigureAwait(false);
        }
        catch (DatabaseException)
        {
            await Rollback().ConfigureAwait(false);
            throw;
        }
    }

    /// <summary>The engine has already rolled back by itself after some failures, such as a full disk.</summary>
    async Task Rollback()
    {
        try
        {
            await End("ROLLBACK").ConfigureAwait(false);
        }
        catch (DatabaseException e)
        {
            Log.D("Nothing to roll back: " + e.Message);
        }
    }

    Task End(string how)
    {
        var end = Statement(how, null);
        end["inTransactionChange"] = false;
        return SendNow("execute", end);
    }

    async Task TakeLock()
    {
        if (LockWarningDuration is { } patience)
        {
            if (await _rawLock.WaitAsync(patience).ConfigureAwait(false))
                return;
            LockWarningCallback?.Invoke();
        }
        await _rawLock.WaitAsync().ConfigureAwait(false);
    }
}
