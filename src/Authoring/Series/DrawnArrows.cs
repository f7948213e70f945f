using Levels;

namespace Authoring;

/// <summary>Diagonal arrows, which no generator makes: drawn by hand, with room around them for ordinary ones.</summary>
/// <param name="Width">Of the board, in cells.</param>
public sealed record DrawnArrows(int Width, int Height, IReadOnlyList<SegmentConfig> Arrows)
{
    static readonly Dictionary<int, DrawnArrows> _byLevel = new()
    {
        [32] = Draw(9, 11, "1,3 4,0", "7,7 4,10"),
        [57] = Draw(10, 12, "0,4 4,0", "9,7 5,11", "3,7 6,4"),
        [97] = Draw(11, 15, "2,2 5,5 8,2", "8,12 5,9 2,12"),
        [161] = Draw(13, 17, "6,2 2,6 2,10", "6,14 10,10 10,6"),
        [232] = Draw(14, 19, "1,5 5,1", "12,5 8,1", "1,13 5,17", "12,13 8,17"),
        [321] = Draw(15, 21, "7,5 3,9 7,13", "8,15 12,11 8,7"),
        [449] = Draw(16, 23, "2,6 6,2 9,2 13,6", "13,16 9,20 6,20 2,16", "7,9 4,12", "8,13 11,10"),
    };

    /// <returns>Null for a level without such arrows.</returns>
    public static DrawnArrows? Find(int level) => _byLevel.GetValueOrDefault(level);

    /// <param name="lines">The corners of an arrow, head first, as "x,y x,y".</param>
    static DrawnArrows Draw(int width, int height, params string[] lines) => new(width, height, [.. lines.Select(ReadLine)]);

    static SegmentConfig ReadLine(string line) => new(line.Split(' ').Select(corner =>
    {
        int comma = corner.IndexOf(',');
        return new GridPoint(int.Parse(corner[..comma]), int.Parse(corner[(comma + 1)..]));
    }));
}
