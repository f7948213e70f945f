namespace Pelko;

/// <summary>Statements that take effect together or not at all.</summary>
public sealed class SqliteTransaction : SqliteExecutor
{
    internal SqliteTransaction(SqliteDatabase database) => Db = database;

    public SqliteDatabase Db { get; }

    public int? TransactionId { get; internal set; }

    /// <summary>Decides whether the end commits.</summary>
    public bool Successful { get; set; }

    /// <summary>After its end a transaction takes no more statements.</summary>
    public bool Closed { get; internal set; }

    protected internal override Task<object?> Send(string method, Dictionary<string, object?> arguments)
    {
        if (Closed)
            throw new InvalidOperationException("The transaction has ended");
        if (TransactionId is not null)
            arguments["transactionId"] = TransactionId;
        return Db.SendNow(method, arguments);
    }
}
