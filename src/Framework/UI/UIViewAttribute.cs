namespace TQ;

/// <summary>Says where a view is drawn and what it is made from.</summary>
/// <param name="uiLayer">Where it is drawn.</param>
/// <param name="path">Address of its template, such as "Assets/QXGame/Bundles/UI/SettingsView". Also names its route.</param>
/// <param name="hideWhenRemove">Closing only hides the view, and the next open shows it again.</param>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class UIViewAttribute(UILayer uiLayer, string path, bool hideWhenRemove = false) : Attribute
{
    public UILayer uiLayer { get; } = uiLayer;

    public string path { get; } = path;

    public bool hideWhenRemove { get; } = hideWhenRemove;
}
