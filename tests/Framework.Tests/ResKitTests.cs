/*
 * Checks loading through App.Res: ownership of assets, packages, addresses on the content network,
 * the cache folder and the change of scenes. The constructor writes two small assets and starts
 * the game, so the default package is open when a test begins. Tests that add assets or a manifest
 * afterwards call Restart before they use them. Wait runs an asynchronous load to its end and
 * gives its result or throws its exception.
 */
using System.Numerics;
using Engine;
using TQ;

namespace Framework.Tests;

public class ResKitTests : TestApp
{
    /// <summary>
    /// The asset is written without the leading "Assets/", but loaded with it.
    /// </summary>
    const string Address = "Assets/QXGame/Bundles/thing.json";

    public ResKitTests()
    {
        Asset("QXGame/Bundles/thing.json", "{\"key\":\"a\"}");
        Asset("QXGame/GamePlay/level_1.json", "{\"key\":\"level\"}");
        StartGame();
    }

    [Fact]
    public void AnAssetStaysUntilItsLastOwnerLetsGo()
    {
        var first = App.Res.LoadAsset<BuiltinInfo>(Address, "one");
        // The same owner loads twice, which must not count as two holds.
        App.Res.LoadAsset<BuiltinInfo>(Address, "one");
        App.Res.LoadAsset<BuiltinInfo>(Address, "two");
        // Releasing "one" again changes nothing, and "two" still holds the asset, so the next load
        // gives the same object.
        App.Res.ReleaseAsset("one");
        App.Res.ReleaseAsset("one");
        Assert.Same(first, App.Res.LoadAsset<BuiltinInfo>(Address, "two"));
        // "two" has loaded twice by now, but a single release lets go of it, and the next load
        // makes a new object.
        App.Res.ReleaseAsset("two");
        Assert.NotSame(first, App.Res.LoadAsset<BuiltinInfo>(Address, "two"));

        App.Res.ReleaseAsset("two");
        var loading = App.Res.LoadAssetAsync<BuiltinInfo>(Address, "three");
        // The owner lets go while the load is still under way. The load still finishes, but its
        // result must not stay behind for the next owner.
        App.Res.ReleaseAsset("three");
        Assert.NotSame(Wait(loading), App.Res.LoadAsset<BuiltinInfo>(Address, "two"));
    }

    [Fact]
    public void WhatCanNotBeLoadedIsNothingAndToldInTheLog()
    {
        Assert.Null(App.Res.LoadAsset<BuiltinInfo>("no/such", "me"));
        Assert.Null(Wait(App.Res.LoadAssetAsync<BuiltinInfo>("no/such", "me")));
        Assert.Null(App.Res.LoadRawText("no/such", "me"));
        // Each of the three failed loads is logged with its address, and none of them throws.
        Assert.Equal(3, Logged.Count(line => line.Contains("no/such")));
        Assert.Equal("{\"key\":\"a\"}", Wait(App.Res.LoadRawTextAsync(Address, "me")));
    }

    [Fact]
    public void PackagesOpenOnceAndTheDefaultOneStandsInForUnknownNames()
    {
        // Starting the game has already opened this package, so there is nothing to wait for.
        Assert.Null(App.Res.InitOfflinePackage("Default"));
        Wait(App.Res.InitOfflinePackage("GamePlay")!);
        Assert.Equal("level", App.Res.LoadAsset<BuiltinInfo>("level_1", "me", "GamePlay")!.key);
        // An unknown package name falls back to the default package, while opening a missing
        // package throws.
        Assert.Equal("a", App.Res.LoadAsset<BuiltinInfo>(Address, "me", "unknown")!.key);
        Assert.Throws<AssetException>(() => Wait(App.Res.InitOfflinePackage("missing")!));
    }

    [Fact]
    public void WithoutAnyPackageLoadsFail()
    {
        App.Res.SetDefaultPackage(null);
        Assert.Null(App.Res.LoadAsset<BuiltinInfo>(Address, "me"));
        // The synchronous load gives null here, but the asynchronous one throws; both log the same
        // line.
        Assert.Throws<InvalidOperationException>(() => Wait(App.Res.LoadAssetAsync<BuiltinInfo>(Address, "me")));
        Assert.Equal(2, Logged.Count(line => line == "需要设置默认ResourcePackage，或者传入ResourcePackage"));
    }

    [Theory]
    [InlineData("file.bundle", "R/Bundles/Android/P/file.bundle")]
    [InlineData("P.version", "R/Bundles/Android/P/P.version?generation=7")]
    [InlineData("P.version.bundle", "R/Bundles/Android/P/P.version.bundle")]
    public void TheContentNetworkHasAnAddressForEachFile(string file, string address)
    {
        var remote = new RemoteServices("R", "F", "7", "P");
        Assert.Equal(address, remote.GetRemoteMainURL(file));
        // Both addresses differ in their root alone, so cutting off the "R" and putting "F" before
        // the rest gives the fallback.
        Assert.Equal("F" + address[1..], remote.GetRemoteFallbackURL(file));
    }

    [Fact]
    public void OnlyFilesOfTheManifestShipWithTheProgram()
    {
        // No manifest exists yet, which counts as a file that isn't shipped rather than as an
        // error.
        Assert.False(StreamingAssetsHelper.FileExists("P", "a", "0F"));
        Asset("Resources/BuildinFileManifest.json", "{\"BuildinFiles\": [{\"PackageName\": \"P\", \"FileName\": \"a\", \"FileCRC32\": \"0F\"}]}");
        Restart();
        var query = new BuildinQueryServices();
        // Package, file name and checksum must match exactly: "0f" is not "0F", and package "Q"
        // has no entry.
        Assert.Equal([true, false, false], [query.Query("P", "a", "0F"), query.Query("P", "a", "0f"), query.Query("Q", "a", "0F")]);
    }

    [Fact]
    public void ClearingTheCacheTouchesNothingElseOfThePlayer()
    {
        string player = Path.Combine(Home, "player");
        foreach (string folder in new[] { "PackageCache/GamePlay", "PackageCache/Default", "saves" })
            Directory.CreateDirectory(Path.Combine(player, folder, "inner"));
        // "Game" is enough to match the folder GamePlay, while Default stays. The inner folders
        // make sure that deletion works on folders with content.
        Assert.True(App.Res.ClearAllCache("Game"));
        Assert.Equal(["Default"], Directory.GetDirectories(Path.Combine(player, "PackageCache")).Select(Path.GetFileName));
        Assert.True(App.Res.ClearAllCache(""));
        Assert.Empty(Directory.GetDirectories(Path.Combine(player, "PackageCache")));
        // The saves folder lies beside PackageCache, not in it, so it outlives both calls.
        Assert.True(Directory.Exists(Path.Combine(player, "saves", "inner")));
    }

    [Fact]
    public void ASceneTakesThePlaceOfTheOneBefore()
    {
        Template.Register(typeof(Keeper).Assembly);
        Asset("QXGame/Bundles/Garden.xml", """
            <Node name="garden" position="3 0"> <Node name="house" position="0 4"> <Keeper/> </Node> <Node name="shed" active="false"> <Keeper/> </Node> </Node>
            """);
        Asset("QXGame/Bundles/Street.xml", "<Node name=\"street\"/>");
        Restart();
        StartGame();
        Load("Garden");
        // A suspended scene is loaded but inactive, so Scene.Find doesn't see it and the garden
        // stays.
        Assert.False(Load("Street", additive: true, suspendLoad: true).Active);
        Assert.Equal((true, false), (Scene.Find("garden") is not null, Scene.Find("street") is not null));
        Load("Street");
        Frames();
        Assert.Equal((false, true, true), (Scene.Find("garden") is not null, Scene.Find("street") is not null, App.Instance.IsAlive()));
        // The keeper's node leaves the garden before that goes and keeps its place in the world:
        // (3, 0) of the garden plus (0, 4) of its own.
        Assert.Equal(new Vector3(3, 4, 0), Scene.Find("house")!.Get<Keeper>()!.Node.Position);
        // The shed was inactive, so its Keeper never became the instance and went with the scene.
        Assert.Equal((null, Scene.Find("house")), (Scene.Find("shed"), Keeper.Instance.Node));

        Node Load(string name, bool additive = false, bool suspendLoad = false) =>
            Wait(App.Res.LoadSceneAsync($"Assets/QXGame/Bundles/{name}", additive, suspendLoad));
    }

    /// <summary>Names of packages come from a file.</summary>
    [Fact]
    public void NoPackageNameLeadsOutOfTheCache()
    {
        Asset("packages.json", """{ "folders": [{ "folder": "QXGame/GamePlay", "package": "../saves" }] }""");
        Restart();
        string player = Path.Combine(Home, "player");
        Directory.CreateDirectory(Path.Combine(player, "PackageCache"));
        Directory.CreateDirectory(Path.Combine(player, "saves"));
        // Taken from PackageCache, "../saves" would lead to the player's saves folder, which
        // deleting the package's cache must leave alone.
        Wait(Packages.Open("../saves"));
        new ResKit().DestroyPackage("../saves", deleteCache: true);
        Assert.True(Directory.Exists(Path.Combine(player, "saves")));
    }
}

/// <summary>Stays when its scene goes.</summary>
public sealed class Keeper : SceneSingleton<Keeper>;
