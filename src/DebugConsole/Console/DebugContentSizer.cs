using Engine;

namespace QXGame;

/// <summary>Leaves room below the last row of the workbench, so that it can be scrolled above whatever covers the screen's edge.</summary>
public sealed class DebugContentSizer : Component
{
    const float DefaultOffset = 50, UnitsPerPoint = 2.625f;

    static readonly Static<object> _bottomOffset = new();

    /// <summary>In points. Another value shows when the panel is opened again.</summary>
    public static float BottomOffset
    {
        get => _bottomOffset.Value as float? ?? DefaultOffset;
        set => _bottomOffset.Value = value;
    }

    protected override void OnEnable()
    {
        Get<ColumnLayout>()!.padding.Y = BottomOffset * UnitsPerPoint;
        Node.Rect!.Rebuild();
    }
}
