using BenchmarkDotNet.Attributes;
using Engine;
using Levels;
using Pelko;
using QXGame;
using TQ;

namespace Benchmarks;

/// <summary>
/// 10,000 property writes in one frame must not wait for the disk; reading one is a look-up in memory. A step of play is saved in
/// the frame in which it happens: 500 arrows must cost it a few microseconds.
/// </summary>
[MemoryDiagnoser]
public class PropertyBenchmark
{
    static readonly PropertyKey[] _keys = [.. Enumerable.Range(0, 10_000).Select(i => PropertyKey.General("benchmark" + i))];

    readonly string _folder = Directory.CreateTempSubdirectory("benchmark-").FullName;
    Stage _stage = null!;
    int _value;

    static MainLineProfile MainLine => GameProfile.Instance.MainLineProfile;

    [GlobalSetup]
    public void Begin()
    {
        _stage = new Stage(new StageSettings(new ScreenSpec(), new Folders(_folder, _folder, _folder)));
        SdkStorage.Open();
        new Node("App").Add<App>();
        MainLine.Subscribe();
        GameEvent.LevelStarted.Raise(new QxEventLevelStartedParam(
            0, new Level(1), 3, 3, 0, [.. Enumerable.Range(1, 500)], false, false, true));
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

    [Benchmark]
    public void LoseLife() => GameEvent.UpdateInGameLivesCount.Raise(_value++ % 3);

    [Benchmark]
    public void RemoveArrow()
    {
        int arrow = MainLine.RemainingSegments[0];
        GameEvent.LevelSegmentRemove.Raise(arrow);
        MainLine.RemainingSegments.Add(arrow);
    }
}
