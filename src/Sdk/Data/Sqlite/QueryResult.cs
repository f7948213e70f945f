using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Pelko;

/// <summary>The rows that a query answered, in result order.</summary>
public sealed class QueryResult(IReadOnlyList<QueryRow> rows) : IReadOnlyList<QueryRow>
{
    public static readonly QueryResult Empty = new([]);

    public int Count => rows.Count;

    public QueryRow this[int index] => rows[index];

    public IEnumerator<QueryRow> GetEnumerator() => rows.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

/// <summary>One row: column name to text, 64-bit integer, double, bytes or null.</summary>
public sealed class QueryRow(IReadOnlyDictionary<string, object?> values) : IReadOnlyDictionary<string, object?>
{
    public static readonly QueryRow Empty = new(new Dictionary<string, object?>());

    public int Count => values.Count;

    public IEnumerable<string> Keys => values.Keys;

    public IEnumerable<object?> Values => values.Values;

    /// <summary>Null also when the row has no such column.</summary>
    public object? this[string column] => values.GetValueOrDefault(column);

    public bool ContainsKey(string column) => values.ContainsKey(column);

    public bool TryGetValue(string column, [MaybeNullWhen(false)] out object? value) => values.TryGetValue(column, out value);

    public IEnumerator<KeyValuePair<string, object?>> GetEnumerator() => values.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
