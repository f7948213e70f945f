using TQ;

namespace QXGame;

/// <summary>As the framework's, but tablets keep the design's height whatever their proportions.</summary>
public sealed class QxReferenceResolution : ReferenceResolution
{
    public override float GetMatch(float width, float height) => UIUtil.IsTablet() ? 1 : base.GetMatch(width, height);
}
