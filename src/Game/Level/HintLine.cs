using System.Drawing;
using System.Numerics;
using Engine;
using Levels;

namespace QXGame;

/// <summary>A ray from an arrow's head straight out to the edge of the play area.</summary>
public sealed class HintLine : Component
{
    const int BlockedOrder = -2, FreeOrder = -1;

    public LineRenderer lineRenderer = null!;

    SegmentConfig? _segmentConfig;

    /// <summary>The arrow's id, -1 while it waits in the pool.</summary>
    public int Id => _segmentConfig?.Id ?? -1;

    public void Init(SegmentConfig segmentConfig)
    {
        _segmentConfig = segmentConfig;
        RefreshColor();
        Resize();
    }

    public void Clear() => _segmentConfig = null;

    /// <summary>Takes the present width, and reaches as far as the play area does now.</summary>
    public void Resize()
    {
        var context = LevelContext.Instance!;
        var head = context.GetPointPosition(_segmentConfig!.points[0]);
        lineRenderer.Width = GlobalSettings.Instance.LevelSetting.hintLineWidth;
        // The widest windows show more beside the play area.
        var area = context.Framing.BoardOutRect;
        area.Inflate(area.Width / 4, 0);
        lineRenderer.SetPoints([head, GetEnd(head, _segmentConfig.Direction, area)]);
    }

    /// <summary>Tells what has happened to the arrow so far, not whether its way is free.</summary>
    /// <remarks>The colour is mixed with the background's beforehand: where rays cross, they would add up to a stronger one.</remarks>
    public void RefreshColor()
    {
        bool isBlocked = LevelContext.Instance?.IsSegmentBlocked(Id) ?? false;
        var theme = ThemeManager.Instance;
        var color = isBlocked ? theme.GetHintBlockedLineColor() : theme.GetHintLineColor();
        lineRenderer.Color = Engine.Color.Lerp(theme.GetBackgroundColor(), color, color.A).WithAlpha(1);
        lineRenderer.SortingOrder = isBlocked ? BlockedOrder : FreeOrder;
    }

    /// <summary>Where a ray leaves an area. Diagonals end on the edge that they reach first.</summary>
    public static Vector2 GetEnd(Vector2 head, ArrowDirection direction, RectangleF area)
    {
        var step = LevelMisc.GetDirectionPoint(direction);
        float across = step.x > 0 ? area.Right - head.X : head.X - area.Left;
        float along = step.y < 0 ? area.Bottom - head.Y : head.Y - area.Top;
        float length = step.x == 0 ? along : step.y == 0 ? across : Math.Min(across, along);
        return head + new Vector2(step.x, -step.y) * length;
    }
}
