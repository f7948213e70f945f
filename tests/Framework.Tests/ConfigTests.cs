using Engine;
using TQ;

namespace Framework.Tests;

public sealed class ConfigTests : TestApp
{
    [Fact]
    public void TablesGiveTheirRowsByNumber()
    {
        Asset("packages.json", """
            { "baseFolder": "QXGame/Bundles", "folders": [
              { "folder": "QXGame/Bundles", "package": "Default" }, { "folder": "Tables", "package": "ConfigPackage", "byName": true } ] }
            """);
        Asset("Resources/GameSetting.json", """
            { "defaultPackageName": "Default", "builtinPackageList": [{ "packageName": "Default" }, { "packageName": "ConfigPackage" }] }
            """);
        Asset("Tables/prices.json", """{ "1": 10, "2": 25 }""");
        Asset("Tables/broken.json", "{");
        StartGame();
        Assert.Null(App.Config.GetTableItem<Prices, Price>(1));
        Wait(Load("prices"));
        Assert.Equal(25, App.Config.GetTableItem<Prices, Price>(2)!.Coins);
        Assert.Throws<FormatException>(() => Wait(Load("broken")));
        Assert.Throws<AssetException>(() => Wait(Load("missing")));
        Assert.Null(App.Config.GetTableItem<Prices, Price>(3));
        Assert.False(App.Config.IsInitialized);
        Assert.Equal(["不存在配置：" + typeof(Prices).FullName, "不存在该id：id = 3,table = Prices"], Logged.Where(static line => line.StartsWith("不存在")));

        GameSettingData.Setting!.SetDefaultPackagePlayMode("ConfigPackage", PlayMode.Offline, "1", "");
        App.Res.DestroyPackage("ConfigPackage");
        Wait(App.Config.LoadPackage("ConfigPackage", "1"));
        Assert.True(App.Config.IsInitialized);
        Wait(App.Config.LoadConfig<Prices>("prices"));

        static async Task Load(string table)
        {
            await App.Config.LoadPackage("ConfigPackage", "");
            await App.Config.LoadConfig<Prices>(table);
        }
    }

    sealed class Price(int coins) : TableItemBase
    {
        public int Coins => coins;
    }

    sealed class Prices : TableBase
    {
        public override void Deserialize(string jsonData)
        {
            foreach (var (id, coins) in Json.Read<Dictionary<int, int>>(jsonData))
                _dataDic[id] = new Price(coins);
        }
    }
}
