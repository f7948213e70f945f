/*
 * Gives tests of the whole program a bootable game in a home folder of their own. The constructor
 * copies the authored resources and the package list there, then writes a small Boot.xml and a
 * root template. Derived tests add their assets and call StartGame, which boots and steps frames
 * until that root appears. Lines collects the log from construction until Dispose.
 */
using Engine;
using Engine.Tests;
using TQ;

namespace Framework.Tests;

/// <summary>A game with the program's own settings and message page, and packages that each test fills.</summary>
public abstract class TestApp : TestGame
{
    protected TestApp()
    {
        string real = AuthoredAssets.Folder;
        // Just the files directly in Resources are taken, not its subfolders. Copying comes before
        // the Asset calls, because File.Copy throws when the target already exists.
        foreach (string? file in Directory.EnumerateFiles(Path.Combine(real, "Resources")).Append(Path.Combine(real, "packages.json")))
            Copy(file, Path.Combine(Home, "assets", Path.GetRelativePath(real, file)));
        Asset("Resources/Boot.xml", """
            <Node name="UIRoot">
              <Canvas camera="@UICamera"/> <CanvasScaler/> <ReferenceResolution/>
              <Node name="UICamera"> <Camera layers=""/> </Node>
              <Node name="Root"> <Rect anchors="0 0 1 1"/> </Node>
              <Node name="App"> <App startUpAppName="QXGame"/> </Node>
            </Node>
            """);
        // StartGame waits for the node of this name, so the two have to agree.
        Asset("QXGame/Bundles/Root/Root.xml", "<Node name=\"TestRoot\"/>");
        EngineLog.Written += Hear;
    }

    /// <summary>Every line that was logged, of all levels.</summary>
    protected List<string> Lines { get; } = [];

    /// <summary>Boots the game and steps until its root template is there.</summary>
    protected void StartGame()
    {
        Boot.Start();
        StepUntil(() => Scene.Find("TestRoot") is not null);
    }

    protected void StepUntil(Func<bool> condition)
    {
        // The limit is 20 seconds of real time, not a number of frames. The pause of a millisecond
        // gives work on other threads a chance, and a condition that already holds costs no frame.
        for (var end = DateTime.UtcNow.AddSeconds(20); !condition(); Thread.Sleep(1))
        {
            Assert.True(DateTime.UtcNow < end, "Nothing came of it:\n" + string.Join('\n', Logged));
            Frames();
        }
    }

    public override void Dispose()
    {
        // The event outlives the test, so a handler left on it would keep this instance alive and
        // hearing later tests.
        EngineLog.Written -= Hear;
        base.Dispose();
    }

    void Hear(LogLevel level, string line)
    {
        // Lines may be logged from other threads, and List is not made for additions at the same
        // time.
        lock (Lines)
            Lines.Add(line);
    }

    static void Copy(string from, string to)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(to)!);
        File.Copy(from, to);
    }
}
