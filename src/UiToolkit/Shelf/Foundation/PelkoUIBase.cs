using Engine;

namespace Pelko.UI;

/// <summary>What every widget of the toolkit derives from.</summary>
public abstract class PelkoUIBase : Component
{
    /// <summary>"theme:style", or a style alone for the theme that is shown; see <see cref="PelkoTheme"/>.</summary>
    [Optional] public string styleCode = "";

    /// <summary>The widget's own rectangle.</summary>
    public Rect rectFrame => Node.Rect!;
}
