using System.Numerics;

namespace QXGame;

public sealed partial class LevelWorld
{
    /// <summary>An arrow on the board, or null.</summary>
    public ArrowSegment? GetSegmentById(int id) => levelSegments.Segments.GetValueOrDefault(id);

    /// <summary>Takes away the picture of an arrow that has left, and its ray.</summary>
    public void RemoveSegmentInView(int id)
    {
        levelSegments.RemoveSegment(id);
        gridBoard.RemoveHintLine(id);
    }

    /// <summary>Shows or hides one arrow's ray; nothing happens while all rays are shown.</summary>
    public void ShowHintLine(int id, bool show)
    {
        if (!gridBoard.IsShowAllHintLine)
            gridBoard.ShowHintLine(id, show);
    }

    /// <param name="position">Where the arrow's head is, for a camera or finger that points at it.</param>
    /// <returns>False when the arrow is not on the board.</returns>
    public bool TryGetSegmentWorldPos(int id, out Vector2 position)
    {
        var segment = GetSegmentById(id);
        position = segment?.WorldPos ?? Vector2.Zero;
        return segment is not null;
    }

    /// <summary>Whether any part of the arrow is in view; false for one that is not on the board.</summary>
    public bool IsSegmentOnSight(int id) => GetSegmentById(id)?.IsOnSight() ?? false;
}
