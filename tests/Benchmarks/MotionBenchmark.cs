using BenchmarkDotNet.Attributes;
using Engine;

namespace Benchmarks;

/// <summary>A hundred tweens from start to end within ten frames. Must allocate nothing.</summary>
[MemoryDiagnoser]
public class MotionBenchmark : IDisposable
{
    readonly Stage _stage = new(new StageSettings(new ScreenSpec(), new Folders("", "", "")));
    readonly Node _node = new("target");

    [Benchmark]
    public void HundredTweens()
    {
        for (int i = 0; i < 100; i++)
            Tween.Run(_node, 0, 1, 0.15f, static (node, now) => node.LocalAngle = now).Ease(Ease.OutCubic);
        for (int frame = 0; frame < 10; frame++)
            _stage.Step(1 / 60.0);
    }

    [GlobalCleanup]
    public void Dispose() => _stage.Dispose();
}
