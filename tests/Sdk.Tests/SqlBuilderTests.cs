namespace Pelko.Tests;

public class SqlBuilderTests
{
    static readonly Dictionary<string, object?> Nothing = [];

    public static TheoryData<SqlStatement, string, object?[]> Statements => new()
    {
        { SqlBuilder.Insert("t", Nothing, "c"), "INSERT INTO t (c) VALUES (NULL)", [] },
        { SqlBuilder.Insert("group", new Dictionary<string, object?> { ["a"] = 1, ["order"] = null }), "INSERT INTO \"group\" (a, \"order\") VALUES (?, ?)", [1, null] },
        { SqlBuilder.Insert("t", new Dictionary<string, object?> { ["a"] = "x" }, conflict: ConflictAlgorithm.Replace), "INSERT OR REPLACE  INTO t (a) VALUES (?)", ["x"] },
        { SqlBuilder.Update("t", new Dictionary<string, object?> { ["c"] = null, ["d"] = 2L }, "k = ?", ["x"]), "UPDATE t SET c = NULL, d = ? WHERE k = ?", [2L, "x"] },
        { SqlBuilder.Update("t", new Dictionary<string, object?> { ["c"] = true }, conflict: ConflictAlgorithm.Ignore), "UPDATE OR IGNORE t SET c = ?", [true] },
        { SqlBuilder.Delete("t", "k = ?", [1.5]), "DELETE FROM t WHERE k = ?", [1.5] },
        { SqlBuilder.Query("t"), "SELECT * FROM t", [] },
        {
            SqlBuilder.Query("t", true, ["a", "b"], "a > ?", [3], "a", "b > 1", "a DESC", 5, 10),
            "SELECT DISTINCT a, b FROM t WHERE a > ? GROUP BY a HAVING b > 1 ORDER BY a DESC LIMIT 5 OFFSET 10", [3]
        },
    };

    [Theory]
    [MemberData(nameof(Statements))]
    public void BuildsStatement(SqlStatement statement, string sql, object?[] arguments)
    {
        Assert.Equal(sql, statement.Sql);
        Assert.Equal(arguments, statement.Arguments);
    }

    [Fact]
    public void RefusesWhatMakesNoStatement()
    {
        Assert.Equal("nullColumnHack required when inserting no data", Assert.Throws<ArgumentException>(() => SqlBuilder.Insert("t", Nothing)).Message);
        Assert.Equal("Empty values", Assert.Throws<ArgumentException>(() => SqlBuilder.Update("t", Nothing)).Message);
        Assert.Equal("HAVING clauses are only permitted when using a groupBy clause",
            Assert.Throws<ArgumentException>(() => SqlBuilder.Query("t", having: "a > 1")).Message);
        Assert.StartsWith("Unsupported value type: ",
            Assert.Throws<ArgumentException>(() => SqlBuilder.Delete("t", "a = ?", [new object()])).Message);
    }
}
