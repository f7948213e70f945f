namespace TQ;

/// <summary>Where a view is drawn, lowest first. Each name is also a sorting layer.</summary>
public enum UILayer
{
    SceneLayer,
    BaseLayer,
    MiddleLayer,
    PopupLayer,

    /// <summary>Never hidden by a view above.</summary>
    TopLayer,

    /// <inheritdoc cref="TopLayer"/>
    NotifyLayer,
}
