using BenchmarkDotNet.Attributes;
using Engine;
using TQ;

namespace Benchmarks;

/// <summary>An event with ten handlers must take under a microsecond and allocate nothing.</summary>
[MemoryDiagnoser]
public class EventBenchmark
{
    readonly EventKit _bus = new();
    int _sum;

    [GlobalSetup]
    public void AddHandlers()
    {
        for (int i = 0; i < 10; i++)
            _bus.AddEvent("LevelUpdateBlockedSegments", (int arrow, bool _) => _sum += arrow);
    }

    [Benchmark]
    public void Dispatch() => _bus.DispatchEvent("LevelUpdateBlockedSegments", 1, true);
}

/// <summary>A game on the assets of a folder that goes with it, stepped until its root template is there.</summary>
public abstract class BootedGame
{
    string _home = "";
    Stage? _stage;

    protected Stage Stage => _stage!;

    protected void WriteAssets()
    {
        _home = Directory.CreateTempSubdirectory("framework-benchmark-").FullName;
        Write("packages.json", """{"baseFolder": "QXGame/Bundles", "folders": [{"folder": "QXGame/Bundles", "package": "Default"}]}""");
        Write("Resources/GameSetting.json", """{"defaultPackageName": "Default", "builtinPackageList": [{"packageName": "Default", "playMode": "Offline"}]}""");
        Write("Resources/Boot.xml", """
            <Node name="UIRoot">
              <Canvas camera="@UICamera"/> <CanvasScaler/>
              <Node name="UICamera"> <Camera/> </Node>
              <Node name="Root"> <Rect anchors="0 0 1 1"/> </Node>
              <Node name="App"> <App startUpAppName="QXGame"/> </Node>
            </Node>
            """);
        Write("QXGame/Bundles/Root/Root.xml", "<Node name=\"Game\"/>");
    }

    protected void Write(string path, string text)
    {
        var file = Path.Combine(_home, "assets", path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    protected void Start()
    {
        _stage = new Stage(new StageSettings(new ScreenSpec(), new Folders(_home + "/player", _home + "/temporary", _home + "/assets")));
        Boot.Start(typeof(BootedGame).Assembly);
        while (Scene.Find("Game") is null)
            _stage.Step(0.001);
    }

    protected void End()
    {
        _stage?.Dispose();
        Directory.Delete(_home, true);
    }
}

/// <summary>A view of a hundred nodes must open, through its first frame, within the sixtieth of a second.</summary>
[MemoryDiagnoser]
public class OpenViewBenchmark : BootedGame
{
    [GlobalSetup]
    public void Prepare()
    {
        WriteAssets();
        string rows = string.Concat(Enumerable.Range(0, 33).Select(i =>
            $"<Node name=\"row{i}\"><Rect size=\"900 80\"/><Image/><Node name=\"title\"><Rect/><Text text=\"Row {i}\"/></Node><Node name=\"button\"><Rect/><Image/><Button/></Node></Node>"));
        Write("QXGame/Bundles/UI/LargeView.xml", $"<Node name=\"LargeView\"><LargeView/><Node name=\"root\"><Rect anchors=\"0 0 1 1\"/>{rows}</Node></Node>");
        Start();
    }

    [Benchmark]
    public void OpenAndClose()
    {
        App.UI.OpenSync<LargeView>();
        Stage.Step(0.016);
        App.UI.Close<LargeView>();
        Stage.Step(0.016);
    }

    [GlobalCleanup]
    public void CleanUp() => End();
}

[UIView(UILayer.MiddleLayer, "Assets/QXGame/Bundles/UI/LargeView")]
public sealed class LargeView : UIView
{
    protected override BaseLogic? CreateLogic(object?[] args) => null;
}
