namespace TQ;

/// <summary>All values of a player, by type.</summary>
public sealed class StorageData
{
    public Dictionary<string, string>? stringData;
    public Dictionary<string, int>? intData;
    public Dictionary<string, float>? floatData;
    public Dictionary<string, bool>? boolData;
}

public sealed class RemoteStorageData
{
    public int storage_version;
    public StorageData? data;
}

/// <remarks>The backend can hold a copy of all values. Calls fail as <see cref="HttpKit.GetJsonWithDecrypto"/> does.</remarks>
public sealed partial class LocalStorageKit
{
    static string Endpoint => $"{GameSettingData.GetHost()}/idle/storage/storage";

    public Task CheckRemoteStorage() => Task.CompletedTask;

    /// <summary>Replaces the values by the backend's, and raises <see cref="BuiltinEventDefine.Storage.UpdateComplete"/>. What only this device had is no longer listed.</summary>
    public async Task DownloadStorage()
    {
        var reply = await App.Http.GetJsonWithDecrypto(Endpoint);
        string code = $"{reply["err_code"]}";
        if (code != "0")
        {
            LogKit.E(code);
            return;
        }
        var remote = Read(reply);
        if (remote.data is not { stringData: { } texts, intData: { } ints, floatData: { } floats, boolData: { } bools })
            throw new FormatException("The backend's values are not complete");
        _key2Type.Clear();
        foreach (var (key, value) in ints)
            SetData(key, value);
        foreach (var (key, value) in floats)
            SetData(key, value);
        foreach (var (key, value) in texts)
            SetData(key, value);
        foreach (var (key, value) in bools)
            SetData(key, value);
        SetStorageVersion(remote.storage_version);
        LogKit.I("本地更新Storage完成");
        App.Event.DispatchEvent(BuiltinEventDefine.Storage.UpdateComplete);
    }

    /// <summary>Gives the backend all values. When it no longer knows the player, <see cref="BuiltinEventDefine.Gateway.TokenInvalid"/> is raised.</summary>
    public async Task UploadStorage()
    {
        var reply = await App.Http.PostJsonWithDecrypto(Endpoint, new Dictionary<string, string> { ["data"] = Utility.Json.Serialize(GetRemoteData()) });
        switch ($"{reply["err_code"]}")
        {
            case "0":
                SetStorageVersion(Read(reply).storage_version);
                break;
            case "1":
                LogKit.E("参数错误");
                break;
            case "2" or "3":
                LogKit.E("token 失效或过期，重新获取token");
                App.Event.DispatchEvent(BuiltinEventDefine.Gateway.TokenInvalid);
                break;
            case "4":
                LogKit.E("存在更高版本，设置失败");
                break;
            case "5":
                LogKit.E("Authorization 不存在");
                break;
        }
    }

    static RemoteStorageData Read(System.Text.Json.Nodes.JsonObject reply) => Engine.Json.Read<RemoteStorageData>($"{reply["data"]}", "data");

    RemoteStorageData GetRemoteData()
    {
        return new RemoteStorageData
        {
            storage_version = GetStorageVersion(),
            data = new StorageData
            {
                stringData = All(TypeEnum.String, key => GetData(key, "")),
                intData = All(TypeEnum.Int, key => GetData(key, 0)),
                floatData = All(TypeEnum.Float, key => GetData(key, 0f)),
                boolData = All(TypeEnum.Bool, key => GetData(key, false)),
            },
        };

        Dictionary<string, T> All<T>(TypeEnum type, Func<string, T> read) =>
            _key2Type.Where(pair => pair.Value == type).ToDictionary(static pair => pair.Key, pair => read(pair.Key));
    }

    void SetStorageVersion(int version)
    {
        SetData(STORAGE_VERSION_KEY, version);
        LogKit.E($"更新Storage Version：{version}");
    }
}
