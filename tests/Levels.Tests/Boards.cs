namespace Levels.Tests;

/// <summary>Writes boards in tests as text: an arrow is "x,y x,y ...", head first.</summary>
static class Boards
{
    /// <summary>A leaves upwards, B to the right, C waits for A and then for B.</summary>
    public static LevelConfig Sample() => Level(6, 6, "2,1 2,4", "4,2 3,2", "1,2 0,2");

    public const int A = 1002, B = 2004, C = 2001;

    public static LevelConfig Level(int width, int height, params string[] arrows) => new()
    {
        levelId = 1,
        gridWidth = width,
        gridHeight = height,
        initialSegments = [.. arrows.Select(arrow => new SegmentConfig(Points(arrow)))],
    };

    public static IEnumerable<GridPoint> Points(string text) =>
        text.Split(' ').Select(point => point.Split(',')).Select(xy => new GridPoint(int.Parse(xy[0]), int.Parse(xy[1])));
}
