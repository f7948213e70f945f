namespace Pelko;

/// <summary>
/// Runs statements on a database or inside one of its transactions. The "?" marks of a statement take the arguments in
/// order: texts, numbers, bools and nulls. What goes wrong fails the task with a <see cref="DatabaseException"/>.
/// </summary>
public abstract class SqliteExecutor
{
    /// <summary>Runs one statement that answers nothing.</summary>
    public Task Execute(string sql, IReadOnlyList<object?>? arguments = null) => Send("execute", Statement(sql, arguments));

    /// <returns>The new row's id, 0 when a conflict left the table as it was.</returns>
    public async Task<long> RawInsert(string sql, IReadOnlyList<object?>? arguments = null) =>
        Convert.ToInt64(await Send("insert", Statement(sql, arguments)).ConfigureAwait(false));

    /// <param name="nullColumnHack">A column to fill with NULL when there are no values at all.</param>
    public Task<long> Insert(string table, IReadOnlyDictionary<string, object?> values, string? nullColumnHack = null, ConflictAlgorithm? conflictAlgorithm = null)
    {
        var statement = SqlBuilder.Insert(table, values, nullColumnHack, conflictAlgorithm);
        return RawInsert(statement.Sql, statement.Arguments);
    }

    public async Task<QueryResult> RawQuery(string sql, IReadOnlyList<object?>? arguments = null) =>
        ToQueryResult(await Send("query", Statement(sql, arguments)).ConfigureAwait(false));

    public Task<QueryResult> Query(string table, bool distinct = false, IReadOnlyList<string>? columns = null, string? where = null,
        IReadOnlyList<object?>? whereArgs = null, string? groupBy = null, string? having = null, string? orderBy = null, int? limit = null, int? offset = null)
    {
        var statement = SqlBuilder.Query(table, distinct, columns, where, whereArgs, groupBy, having, orderBy, limit, offset);
        return RawQuery(statement.Sql, statement.Arguments);
    }

    /// <returns>How many rows changed.</returns>
    public Task<int> RawUpdate(string sql, IReadOnlyList<object?>? arguments = null) => ChangeRows(sql, arguments);

    public Task<int> Update(string table, IReadOnlyDictionary<string, object?> values, string? where = null,
        IReadOnlyList<object?>? whereArgs = null, ConflictAlgorithm? conflictAlgorithm = null)
    {
        var statement = SqlBuilder.Update(table, values, where, whereArgs, conflictAlgorithm);
        Log.D($"Sql:{statement.Sql}  Arguments:{string.Join(", ", statement.Arguments)}");
        return RawUpdate(statement.Sql, statement.Arguments);
    }

    /// <returns>How many rows went.</returns>
    public Task<int> RawDelete(string sql, IReadOnlyList<object?>? arguments = null) => ChangeRows(sql, arguments);

    public Task<int> Delete(string table, string? where = null, IReadOnlyList<object?>? whereArgs = null)
    {
        var statement = SqlBuilder.Delete(table, where, whereArgs);
        return RawDelete(statement.Sql, statement.Arguments);
    }

    /// <summary>Collects statements that are then sent together.</summary>
    public SqliteBatch Batch() => new(this);

    /// <summary>Sends the collected statements in one call.</summary>
    /// <param name="continueOnError">Goes on after a statement that fails; its result then carries the error.</param>
    /// <returns>One result for each statement; none with <paramref name="noResult"/>.</returns>
    public virtual async Task<IReadOnlyList<BatchResult>> ApplyBatch(SqliteBatch batch, bool noResult = false, bool continueOnError = false)
    {
        object? answer = await Send("batch", new()
        {
            ["operations"] = batch.Operations,
            ["noResult"] = noResult,
            ["continueOnError"] = continueOnError,
        }).ConfigureAwait(false);
        return ((IEnumerable<IReadOnlyDictionary<string, object?>>)answer!).Select(BatchResult.From).ToList();
    }

    /// <summary>Sends one named call to the engine.</summary>
    protected internal abstract Task<object?> Send(string method, Dictionary<string, object?> arguments);

    internal static Dictionary<string, object?> Statement(string sql, IReadOnlyList<object?>? arguments) =>
        new() { ["sql"] = sql, ["arguments"] = arguments };

    internal static QueryResult ToQueryResult(object? answer)
    {
        if (answer is IReadOnlyDictionary<string, object?> table)
        {
            var columns = (IReadOnlyList<string>)table["columns"]!;
            var rows = (IReadOnlyList<IReadOnlyList<object?>>)table["rows"]!;
            return new(rows.Select(row => new QueryRow(ToMap(columns, row))).ToList());
        }
        if (answer is IReadOnlyList<IReadOnlyDictionary<string, object?>> maps)
            return new(maps.Select(map => new QueryRow(map)).ToList());
        throw new InvalidOperationException($"Unsupported queryResult type {answer?.GetType()}");
    }

    static Dictionary<string, object?> ToMap(IReadOnlyList<string> columns, IReadOnlyList<object?> row)
    {
        var map = new Dictionary<string, object?>(columns.Count);
        for (int i = 0; i < columns.Count; i++)
            map[columns[i]] = row[i];
        return map;
    }

    async Task<int> ChangeRows(string sql, IReadOnlyList<object?>? arguments)
    {
        object? answer = await Send("update", Statement(sql, arguments)).ConfigureAwait(false);
        return Convert.ToInt32(answer);
    }
}
