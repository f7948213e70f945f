namespace Pelko;

/// <summary>Statements that are collected and then sent to the database together.</summary>
public sealed class SqliteBatch(SqliteExecutor executor)
{
    readonly List<IReadOnlyDictionary<string, object?>> _operations = [];

    internal IReadOnlyList<IReadOnlyDictionary<string, object?>> Operations => _operations;

    public void Execute(string sql, IReadOnlyList<object?>? arguments = null) => Add("execute", new(sql, arguments ?? []));

    public void Insert(string table, IReadOnlyDictionary<string, object?> values, string? nullColumnHack = null, ConflictAlgorithm? conflictAlgorithm = null) =>
        Add("insert", SqlBuilder.Insert(table, values, nullColumnHack, conflictAlgorithm));

    public void Update(string table, IReadOnlyDictionary<string, object?> values, string? where = null,
        IReadOnlyList<object?>? whereArgs = null, ConflictAlgorithm? conflictAlgorithm = null) =>
        Add("update", SqlBuilder.Update(table, values, where, whereArgs, conflictAlgorithm));

    public void Delete(string table, string? where = null, IReadOnlyList<object?>? whereArgs = null) =>
        Add("update", SqlBuilder.Delete(table, where, whereArgs));

    public void Query(string table, string? where = null, IReadOnlyList<object?>? whereArgs = null) =>
        Add("query", SqlBuilder.Query(table, where: where, whereArgs: whereArgs));

    /// <inheritdoc cref="SqliteExecutor.ApplyBatch"/>
    public Task<IReadOnlyList<BatchResult>> Commit(bool noResult = false, bool continueOnError = false) =>
        executor.ApplyBatch(this, noResult, continueOnError);

    void Add(string method, SqlStatement statement)
    {
        var operation = SqliteExecutor.Statement(statement.Sql, statement.Arguments);
        operation["method"] = method;
        _operations.Add(operation);
    }
}

/// <summary>What one statement of a batch answered: a row id, a count, rows or nothing, or else its error.</summary>
public sealed record BatchResult(object? Result, DatabaseException? Error)
{
    internal static BatchResult From(IReadOnlyDictionary<string, object?> answer)
    {
        if (answer.GetValueOrDefault("error") is IReadOnlyDictionary<string, object?> error)
            return new(null, new((string)error["errorResultCode"]!, (string)error["errorMessage"]!, error["errorData"]));
        object? result = answer["result"];
        return new(result is IReadOnlyDictionary<string, object?> ? SqliteExecutor.ToQueryResult(result) : result, null);
    }
}
