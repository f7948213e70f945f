using System.Numerics;

namespace Engine;

/// <summary>
/// Places the active children of its rectangle; their anchors don't count, and their positions are offsets from the given
/// places. Children keep their own size unless stretched.
/// </summary>
public abstract class Layout : LayoutPart
{
    /// <summary>Left, bottom, right, top.</summary>
    public Vector4 padding;

    /// <summary>Where the children stand together when there is room left.</summary>
    public TextAlign align = TextAlign.TopLeft;

    /// <summary>As large as the children and the padding need, whatever the rectangle's own size.</summary>
    public Vector2 PreferredSize => new(Measure(0), Measure(1));

    /// <summary>0, 1/2 or 1: how much of the room left lies before the children, from the left and from the bottom.</summary>
    internal Vector2 Share => new((int)align % 3 / 2f, 1 - (int)align / 3 / 2f);

    /// <summary>The size that children and padding need along an axis.</summary>
    internal abstract float Measure(int axis);

    /// <summary>The size that the layout gives each child along an axis; null leaves them their own.</summary>
    internal virtual float? GetExtent(int axis) => null;

    /// <summary>Gives every child its place.</summary>
    internal abstract void Arrange(Rect outer);

    /// <summary>Whether a layout above the node places it.</summary>
    internal static bool Holds(Node child) =>
        child.Active && child.Rect is not null && child.Get<LayoutElement>() is not { Enabled: true, ignored: true };

    private protected float GetPadding(int axis) => axis == 0 ? padding.X + padding.Z : padding.Y + padding.W;

    private protected float GetInner(int axis) => (Node.Rect?.GetExtent(axis) ?? 0) - GetPadding(axis);
}

/// <summary>Places children one after another.</summary>
public abstract class LineLayout(int along) : Layout
{
    public float spacing;

    /// <summary>Gives children the full extent across the line.</summary>
    public bool stretches;

    /// <summary>Last child first.</summary>
    public bool reversed;

    internal override float? GetExtent(int axis) => stretches && axis != along ? GetInner(axis) : null;

    internal override float Measure(int axis)
    {
        float sum = 0, most = 0;
        int count = 0;
        foreach (var child in Node.children)
        {
            if (!Holds(child))
                continue;
            float extent = child.Rect!.GetOwnExtent(axis);
            sum += extent;
            most = MathF.Max(most, extent);
            count++;
        }
        return GetPadding(axis) + (axis == along ? sum + spacing * Math.Max(count - 1, 0) : most);
    }

    internal override void Arrange(Rect outer)
    {
        int across = 1 - along;
        float room = outer.GetExtent(along) - Measure(along);
        var start = new Vector2(padding.X, padding.Y);
        // Rows run from the left, columns from the top.
        float pen = along == 0 ? start.X + room * Share.X : outer.Height - padding.W - room * (1 - Share.Y);
        var children = Node.children;
        for (int i = 0; i < children.Count; i++)
        {
            var child = children[reversed ? children.Count - 1 - i : i];
            if (!Holds(child))
                continue;
            float extent = child.Rect!.GetExtent(along);
            float side = start[across] + (GetInner(across) - child.Rect.GetExtent(across)) * Share[across];
            if (along == 0)
                child.Rect.SetSlot(pen, side);
            else
                child.Rect.SetSlot(side, pen - extent);
            pen += along == 0 ? extent + spacing : -extent - spacing;
        }
    }
}

/// <summary>Places children from left to right.</summary>
public sealed class RowLayout() : LineLayout(0);

/// <summary>Places children from top to bottom.</summary>
public sealed class ColumnLayout() : LineLayout(1);

/// <summary>Places children in cells of one size, row by row from the top left.</summary>
public sealed class GridLayout : Layout
{
    public Vector2 cell = new(100, 100);
    public Vector2 spacing;
    public int columns = 1;

    internal override float? GetExtent(int axis) => cell[axis];

    internal override float Measure(int axis)
    {
        int count = 0, wide = Math.Max(columns, 1);
        foreach (var child in Node.children)
            count += Holds(child) ? 1 : 0;
        int cells = axis == 0 ? Math.Min(count, wide) : (count + wide - 1) / wide;
        return GetPadding(axis) + cells * cell[axis] + Math.Max(cells - 1, 0) * spacing[axis];
    }

    internal override void Arrange(Rect outer)
    {
        var room = new Vector2(outer.Width - Measure(0), outer.Height - Measure(1));
        float left = padding.X + room.X * Share.X;
        float top = outer.Height - padding.W - room.Y * (1 - Share.Y);
        int index = 0;
        foreach (var child in Node.children)
        {
            if (!Holds(child))
                continue;
            var (row, column) = Math.DivRem(index++, Math.Max(columns, 1));
            child.Rect!.SetSlot(left + column * (cell.X + spacing.X), top - row * (cell.Y + spacing.Y) - cell.Y);
        }
    }
}
