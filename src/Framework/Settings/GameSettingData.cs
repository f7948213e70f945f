using Engine;

namespace TQ;

/// <summary>Loads the program's <see cref="GameSetting"/> when it is first asked for.</summary>
public static class GameSettingData
{
    static readonly Static<GameSetting> _setting = new();

    /// <summary>Null when the built-in resource is missing or can't be read; each access tries again.</summary>
    public static GameSetting? Setting
    {
        get
        {
            if (_setting.Value is null)
                LoadSettingData();
            return _setting.Value;
        }
    }

    public static void LoadSettingData()
    {
        try
        {
            _setting.Value = Packages.LoadResource<GameSetting>("GameSetting");
        }
        catch (AssetException failure)
        {
            LogKit.E("需要在Resources创建GameSetting文件");
            LogKit.E(failure.Message);
        }
    }

    /// <summary>The backend's root address, once <see cref="Setting"/> was read.</summary>
    public static string? GetHost() => _setting.Value?.hostUrl;

    /// <summary>The backend's gateway, or null without a host.</summary>
    public static string? GetGatewayUrl() => GetHost() is { Length: > 0 } host ? host + "/idle/gateway" : null;
}
