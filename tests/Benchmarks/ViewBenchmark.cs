using System.Numerics;
using BenchmarkDotNet.Attributes;
using Engine;

namespace Benchmarks;

/// <summary>
/// A view of 100 nodes with 50 texts, painted at 540 x 960. Opening one with texts never seen before must stay far below the
/// 16 ms of a frame; a frame in which one thing moves allocates nothing.
/// </summary>
[MemoryDiagnoser, InProcess]
public class ViewBenchmark
{
    readonly string _home = Directory.CreateTempSubdirectory("view-benchmark-").FullName;
    readonly OffscreenSurface _surface = new(540, 960);
    readonly OffscreenHost _host;
    readonly Template _view;
    readonly Node _root, _open;
    int _count;

    public ViewBenchmark()
    {
        Template.Register(typeof(Node).Assembly);
        _host = new OffscreenHost(new StageSettings(new ScreenSpec(), new Folders(_home, _home, _home)), static _ => { }, surface: _surface);
        _root = Template.Parse(
            """<Node name="UIRoot"> <Rect/> <Canvas camera="@camera"/> <CanvasScaler/> <Node name="camera"> <Camera/> </Node> </Node>""",
            "root").Instantiate();
        const string row = """
            <Node name="row">
              <Rect size="984 60"/> <Image color="#42343B"/> <RowLayout align="Left" spacing="10"/> <Button/>
              <Node name="icon"> <Rect size="50"/> <Image color="#F4BB49"/> </Node>
              <Node name="label"> <Rect/> <ContentSize/> <Text weight="Bold"/> </Node>
              <Node name="value"> <Rect/> <ContentSize/> <Text/> </Node>
            </Node>
            """;
        _view = Template.Parse(
            $"""<Node name="view"> <Rect anchors="0 0 1 1"/> <ColumnLayout spacing="8"/> {string.Concat(Enumerable.Repeat(row, 25))} </Node>""",
            "view");
        _open = Open();
    }

    [GlobalCleanup]
    public void End()
    {
        _host.Dispose();
        _surface.Dispose();
        Directory.Delete(_home, true);
    }

    [Benchmark]
    public void OpenNewView()
    {
        _open.Active = false;
        var view = Open();
        _host.Step();
        view.Destroy();
    }

    [Benchmark]
    public void MoveOneThing()
    {
        _open.Active = true;
        _open.Find("row/icon")!.LocalScale = new Vector2(1 + _count++ % 10 * 0.01f);
        _host.Step();
    }

    [Benchmark]
    public void ChangeOneText()
    {
        _open.Active = true;
        _open.Find<Text>("row/value")!.Value = $"{_count++}";
        _host.Step();
    }

    Node Open()
    {
        var view = _view.Instantiate(_root);
        foreach (var text in view.GetAll<Text>())
            text.Value = $"Text number {_count++}";
        return view;
    }
}
