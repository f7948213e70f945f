namespace TQ;

/// <summary>A view that adds nothing to <see cref="UIBase"/>.</summary>
public abstract class UIView : UIBase;
