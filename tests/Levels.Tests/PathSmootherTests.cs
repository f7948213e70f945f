using System.Numerics;

namespace Levels.Tests;

public class PathSmootherTests
{
    static List<Vector2> Smooth(float radius, CornerMode mode, params Vector2[] points)
    {
        var path = new List<Vector2> { new(99, 99) };
        PathSmoother.SmoothPath(path, points, lineWidth: 0.2f, radius, arcSamples: 12, mode);
        return path;
    }

    static float Length(List<Vector2> path) => path.Zip(path.Skip(1), Vector2.Distance).Sum();

    [Theory]
    [InlineData(CornerMode.Bezier, 1.875f, -0.125f, 3.811f)]
    [InlineData(CornerMode.CircleArc, 1.8536f, -0.1464f, 3.785f)]
    public void ARightAngleBecomesRound(CornerMode mode, float middleX, float middleY, float length)
    {
        var path = Smooth(0.5f, mode, new(0, 0), new(2, 0), new(2, -2));

        Assert.Equal(15, path.Count);
        Assert.Equal(new Vector2(1.5f, 0), path[1]);
        Assert.True(Vector2.Distance(new(middleX, middleY), path[7]) < 1e-4f);
        Assert.Equal(length, Length(path), 0.001f);
        Assert.Equal(new Vector2(2, -2), path[^1]);
    }

    [Fact]
    public void ShortEdgesAndSharpTurnsShareTheRoom()
    {
        Assert.Equal(27, Smooth(0.5f, CornerMode.Bezier, new(0, 0), new(1, 0), new(1, -1), new(2, -1)).Count);
        Assert.Equal(1.5172f, Smooth(0.3f, CornerMode.Bezier, new(0, 0), new(2, 0), new(1, -1))[1].X, 1e-4f);
    }

    [Fact]
    public void WithoutACornerTheLineStaysAsItIs()
    {
        Vector2[] corner = [new(0, 0), new(2, 0), new(2, -2)], back = [new(0, 0), new(2, 0), new(1, 0)];

        Assert.Equal(corner, Smooth(0, CornerMode.Bezier, corner));
        Assert.Equal(back, Smooth(0.5f, CornerMode.Bezier, back));
        Assert.Equal([new(0, 0), new(1, 0)], Smooth(0.5f, CornerMode.Bezier, new(0, 0), new(0, 0), new(1, 0)));
        Assert.Empty(Smooth(0.5f, CornerMode.Bezier, new Vector2(1, 1)));
    }
}
