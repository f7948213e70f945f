namespace Levels;

public static partial class LevelMisc
{
    /// <summary>Board value: no arrow ever covered this point, or it lies outside. As an arrow's id: no arrow.</summary>
    public const int InvalidPt = -2;

    /// <summary>Board value: the arrow that covered this point has left.</summary>
    public const int EmptyPt = -1;

    /// <summary>Whether a board value names an arrow.</summary>
    public static bool IsSegmentIdValidated(int id) => id >= 0;
}
