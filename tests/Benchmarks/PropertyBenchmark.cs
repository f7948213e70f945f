using BenchmarkDotNet.Attributes;
using Engine;
using Pelko;

namespace Benchmarks;

/// <summary>10,000 property writes in one frame must not wait for the disk; reading one is a look-up in memory.</summary>
[MemoryDiagnoser]
public class PropertyBenchmark
{
    static readonly PropertyKey[] _keys = [.. Enumerable.Range(0, 10_000).Select(i => PropertyKey.General("benchmark" + i))];

    readonly string _folder = Directory.CreateTempSubdirectory("benchmark-").FullName;
    Stage _stage = null!;
    int _value;

    [GlobalSetup]
    public void Begin()
    {
        _stage = new Stage(new StageSettings(new ScreenSpec(), new Folders(_folder, _folder, _folder)));
        SdkStorage.Open();
    }

    [GlobalCleanup]
    public void End()
    {
        _stage.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Benchmark]
    public void WriteTenThousand()
    {
        _value++;
        foreach (var key in _keys)
            PelkoProperty.Instance.SetInt(key, _value);
    }

    [Benchmark]
    public int Read() => PelkoProperty.Instance.GetInt(_keys[5]);

    [Benchmark]
    public bool WriteTenThousandAndWaitForTheDisk()
    {
        WriteTenThousand();
        return SdkStorage.Flush();
    }
}
