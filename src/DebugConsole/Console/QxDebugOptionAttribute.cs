namespace QXGame;

/// <summary>
/// Makes a member of a tab a row of the workbench. Its type decides how the row looks: a method is a button; a property is a
/// switch, a number, a text or a colour, and one without a setter only shows its value.
/// </summary>
/// <param name="category">The heading to stand under. Headings are in ordinal order, with "Default" last.</param>
/// <param name="sort">The place under the heading, lowest first.</param>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Method)]
public sealed class QxDebugOptionAttribute(string category, int sort, string label) : Attribute
{
    public string Category => category;

    public int Sort => sort;

    public string Label => label;

    /// <summary>What is typed below it becomes it.</summary>
    public double Min { get; init; } = double.NegativeInfinity;

    /// <summary>What is typed above it becomes it.</summary>
    public double Max { get; init; } = double.PositiveInfinity;

    /// <summary>What the buttons beside a number add and take away; 0 for 1 with whole numbers, else 0.1.</summary>
    public double Step { get; init; }

    /// <summary>A range that makes sense, such as "0.1-5", or when the number is read. It is only shown.</summary>
    public string Hint { get; init; } = "";

    /// <summary>Leaves out a row that the tab would have from its base class.</summary>
    public bool Hidden { get; init; }
}
