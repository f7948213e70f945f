using Levels;

namespace Authoring.Tests;

/// <summary>Writes boards in tests as text: an arrow is "x,y x,y ...", head first.</summary>
static class Boards
{
    public static LevelConfig Level(int width, int height, params string[] arrows) => new()
    {
        levelId = 1,
        gridWidth = width,
        gridHeight = height,
        initialSegments = [.. arrows.Select(Arrow)],
    };

    public static SegmentConfig Arrow(string points)
    {
        var arrow = new SegmentConfig(Points(points)) { colorDisplayIndex = 1 };
        arrow.Init();
        return arrow;
    }

    public static List<GridPoint> Points(string text) =>
        [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(point => point.Split(',')).Select(xy => new GridPoint(int.Parse(xy[0]), int.Parse(xy[1])))];

    /// <summary>A context over a whole rectangle, with these arrows placed.</summary>
    public static SegGenContext Context(int width, int height, SegmentGenConfig? targets = null, params string[] arrows)
    {
        var ctx = new SegGenContext();
        ctx.Init(BoardShapes.MakeRectangle(width, height).validatedPts, targets ?? new SegmentGenConfig(), 1);
        foreach (string arrow in arrows)
            ctx.AddSegment(Arrow(arrow), false);
        return ctx;
    }
}
