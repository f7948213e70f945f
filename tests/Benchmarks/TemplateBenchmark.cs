using BenchmarkDotNet.Attributes;
using Engine;

namespace Benchmarks;

/// <summary>Opening a view of 100 nodes: reading its template, making an instance, cloning it. An instance must take under 1 ms.</summary>
[MemoryDiagnoser]
public class TemplateBenchmark
{
    static readonly string _xml = $"""
        <Node name="view"><Rect anchors="0 0 1 1"/>
        {string.Concat(Enumerable.Range(0, 33).Select(static i => $"""
            <Node name="row{i}">
              <Rect size="900 120" position="0 {i * 120}"/><Image color="#FF8800"/><Button/>
              <Node name="title"><Rect size="600 80"/><Text text="Row {i}" size="42" align="Left"/></Node>
              <Node name="switch"><Rect size="100 60"/><Toggle isOn="true" on="@row{i}/title"/></Node>
            </Node>
            """))}
        </Node>
        """;

    Stage _stage = null!;
    Template _template = null!;
    Node _view = null!;

    [GlobalSetup]
    public void Begin()
    {
        _stage = new Stage(new StageSettings(new ScreenSpec(), new Folders("", "", "")));
        _template = Read();
        _view = _template.Instantiate();
    }

    [GlobalCleanup]
    public void End() => _stage.Dispose();

    [Benchmark]
    public Template Read() => Template.Parse(_xml, "view.xml");

    [Benchmark]
    public void Instantiate() => _template.Instantiate().DestroyNow();

    [Benchmark]
    public void Clone() => _view.Clone().DestroyNow();
}
