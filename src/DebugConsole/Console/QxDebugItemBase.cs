namespace QXGame;

/// <summary>
/// A tab of the workbench. Each member with a <see cref="QxDebugOptionAttribute"/> is one row. There is one object of each class
/// in a game, made by the workbench itself, so what it remembers is still there when the tester comes back.
/// </summary>
public abstract class QxDebugItemBase : QxDebugBase
{
    public const string PageDescriptionCategory = "0.页面说明";

    [QxDebugOption(ConsoleOption.DefaultCategory, 0, "Tab")]
    public abstract QxDebugTab Tab { get; }

    /// <summary>One line for the top of the page.</summary>
    [QxDebugOption(PageDescriptionCategory, 0, "页面说明")]
    public abstract string PageDescription { get; }

    /// <summary>The tester has given an option another value.</summary>
    public virtual void OnWritten(string name) { }
}
