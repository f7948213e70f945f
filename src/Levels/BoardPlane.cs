using System.Numerics;

namespace Levels;

/// <summary>Where board points lie in the world: (0, 0) at its origin, the board's y growing down as the world's sinks.</summary>
/// <param name="GridSize">World units from one cell to the next.</param>
public readonly record struct BoardPlane(float GridSize)
{
    /// <summary>The place of a cell, or of a half-cell's centre.</summary>
    public Vector2 GetPointPosition(GridPoint point)
    {
        var (x, y) = point.GetSemiPos();
        return GetPointPosition(x, y);
    }

    public Vector2 GetPointPosition(float x, float y) => new(x * GridSize, -y * GridSize);

    /// <summary>The nearest cell, on the board or not. Halfway between two, the even one.</summary>
    public GridPoint GetPositionPoint(Vector2 world) =>
        new((int)Math.Round((double)(world.X / GridSize)), (int)Math.Round((double)(-world.Y / GridSize)));
}
