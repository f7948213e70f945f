using TQ;

namespace QXGame;

/// <summary>Lets content reach a little into the notch's strip, and gives tablets wide margins.</summary>
public sealed class QxSafeAreaSizer : SafeAreaSizer
{
    const float TabletPadding = 0.21875f;

    /// <summary>How far content may reach up beside a notch, in canvas units.</summary>
    const float TopTolerance = 16;

    protected override string _tag => "[QxSafeAreaSizer]";

    /// <summary>What a canvas of this width leaves free at each side on a tablet.</summary>
    public static new float CalTabletPadding(float width) => width * TabletPadding * 0.5f;

    protected override float CorrectTop(float top) => MathF.Max(top - TopTolerance, 0);

    protected override float GetTabletPadding(float width) => CalTabletPadding(width);
}
