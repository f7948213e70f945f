using Engine;
using TQ;

namespace FrameworkTests;

public class ResKitTests : TestApp
{
    const string Address = "Assets/QXGame/Bundles/thing.json";

    public ResKitTests()
    {
        Asset("QXGame/Bundles/thing.json", "{\"key\":\"a\"}");
        Asset("QXGame/GamePlay/level_1.json", "{\"key\":\"level\"}");
        StartGame();
    }

    [Fact]
    public void An_asset_stays_until_its_last_owner_lets_go()
    {
        var first = App.Res.LoadAsset<BuiltinInfo>(Address, "one");
        App.Res.LoadAsset<BuiltinInfo>(Address, "one");
        App.Res.LoadAsset<BuiltinInfo>(Address, "two");
        App.Res.ReleaseAsset("one");
        App.Res.ReleaseAsset("one");
        Assert.Same(first, App.Res.LoadAsset<BuiltinInfo>(Address, "two"));
        App.Res.ReleaseAsset("two");
        Assert.NotSame(first, App.Res.LoadAsset<BuiltinInfo>(Address, "two"));
    }

    [Fact]
    public void What_can_not_be_loaded_is_nothing_and_told_in_the_log()
    {
        Assert.Null(App.Res.LoadAsset<BuiltinInfo>("no/such", "me"));
        Assert.Null(Wait(App.Res.LoadAssetAsync<BuiltinInfo>("no/such", "me")));
        Assert.Null(App.Res.LoadRawText("no/such", "me"));
        Assert.Equal(3, Logged.Count(line => line.Contains("no/such")));
        Assert.Equal("{\"key\":\"a\"}", Wait(App.Res.LoadRawTextAsync(Address, "me")));
    }

    [Fact]
    public void Packages_open_once_and_the_default_one_stands_in_for_unknown_names()
    {
        Assert.Null(App.Res.InitOfflinePackage("Default"));
        Wait(App.Res.InitOfflinePackage("GamePlay")!);
        Assert.Equal("level", App.Res.LoadAsset<BuiltinInfo>("level_1", "me", "GamePlay")!.key);
        Assert.Equal("a", App.Res.LoadAsset<BuiltinInfo>(Address, "me", "unknown")!.key);
        Assert.Throws<AssetException>(() => Wait(App.Res.InitOfflinePackage("missing")!));
    }

    [Fact]
    public void Without_any_package_loads_fail()
    {
        App.Res.SetDefaultPackage(null);
        Assert.Null(App.Res.LoadAsset<BuiltinInfo>(Address, "me"));
        Assert.Throws<InvalidOperationException>(() => Wait(App.Res.LoadAssetAsync<BuiltinInfo>(Address, "me")));
        Assert.Equal(2, Logged.Count(line => line == "需要设置默认ResourcePackage，或者传入ResourcePackage"));
    }
}
