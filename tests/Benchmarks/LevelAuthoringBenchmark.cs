using Authoring;
using BenchmarkDotNet.Attributes;
using Levels;

namespace Benchmarks;

/// <summary>What decides how long a whole series takes: the check stays under 0.2 ms, a trial under 100 ms.</summary>
[MemoryDiagnoser]
public class LevelAuthoringBenchmark
{
    readonly LevelConfig _large = MakeLarge();
    readonly BoardShapeConfig _board = BoardShapes.MakeRectangle(20, 30);
    readonly SegmentGenConfig _targets = new() { targetSegmentCount = 120 };
    readonly SegGenContext _ctx = new();
    int _seed;

    /// <summary>About 135 arrows on 30 x 40 cells.</summary>
    [Benchmark]
    public bool CheckSolvable() => SolvabilityUtil.CheckSolvable(_large);

    /// <summary>One layout on 20 x 30 cells, each time with another seed.</summary>
    [Benchmark]
    public float GeneratorTrial()
    {
        _ctx.Init(_board.validatedPts, _targets, ++_seed);
        SegGenerator.RunPipeline(_ctx);
        return SegGenerator.ScoreResult(_ctx);
    }

    static LevelConfig MakeLarge()
    {
        var ctx = new SegGenContext();
        ctx.Init(BoardShapes.MakeRectangle(30, 40).validatedPts, new SegmentGenConfig { targetSegmentCount = 200, targetAvgDepth = 10, maxDepth = 40 }, 1);
        SegGenerator.RunPipeline(ctx);
        return new LevelConfig { gridWidth = 30, gridHeight = 40, initialSegments = [.. ctx.Segments] };
    }
}
