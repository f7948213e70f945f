using Engine;

namespace TQ;

/// <summary>Keeps tables of the game's own types, one of each, which come in a package of their own.</summary>
public sealed class ConfigKit
{
    public const string PackageName = "ConfigPackage";

    readonly Dictionary<Type, TableBase> _tableDic = [];

    /// <summary>Whether the package was downloaded in this run.</summary>
    public bool IsInitialized { get; private set; }

    /// <summary>Makes the package ready, downloading it where it is not on the device. For trying things out it is just opened, and nobody called back.</summary>
    /// <exception cref="IOException">It can't be had.</exception>
    public async Task LoadPackage(
        string packageName, string generation, Action? successCallback = null, Action? failCallback = null, Action<float>? progressCallback = null)
    {
        var element = GameSettingData.Setting?.GetDefaultPackageElement(packageName);
        if (element is { playMode: PlayMode.EditorSimulate })
        {
            await (App.Res.InitSimulatePackage(PackageName) ?? Task.CompletedTask);
            return;
        }
        string version = PackageDownloadMgr.GetStoredVersion(packageName, generation);
        if (element is { playMode: PlayMode.Host } && element.generation == generation)
        {
            // What came earlier no longer counts once the program has brought a newer one, as only the open package can tell.
            var package = App.Res.TryGetPackage(packageName) ?? await App.Res.InitHostPackage(packageName, generation)!;
            if (version == "" || package.Remote?.Version == element.builtinVersion)
                version = element.builtinVersion;
        }
        var answer = new TaskCompletionSource<bool>();
        DownLoadTaskQueueMgr.Instance.StartDownload(
            packageName, generation, version, EDownloadTaskPriority.VeryHigh,
            _ => answer.SetResult(true), _ => answer.SetResult(false), (_, progress) => progressCallback?.Invoke(progress));
        if (!await answer.Task)
        {
            failCallback?.Invoke();
            throw new IOException("Fail");
        }
        IsInitialized = true;
        LogKit.I("加载成功");
        successCallback?.Invoke();
    }

    /// <summary>Makes a table from an asset, in place of an earlier one of its type.</summary>
    /// <exception cref="AssetException">There is no such asset. What the table finds wrong with the text is passed on too.</exception>
    public async Task LoadConfig<T>(string path) where T : TableBase, new()
    {
        try
        {
            string text = await App.Res.LoadRawTextAsync(path, path, PackageName) ?? throw new AssetException($"The table '{path}' can't be loaded");
            var table = new T();
            table.Deserialize(text);
            _tableDic[typeof(T)] = table;
        }
        finally
        {
            App.Res.ReleaseAsset(path);
        }
    }

    /// <returns>Null, with an error in the log, before it was loaded.</returns>
    public T? GetTable<T>() where T : TableBase
    {
        if (_tableDic.TryGetValue(typeof(T), out var table))
            return (T)table;
        LogKit.E($"不存在配置：{typeof(T).FullName}");
        return null;
    }

    /// <returns>Null, with an error in the log, when there is no such table or row.</returns>
    public TItem? GetTableItem<TTable, TItem>(int id) where TTable : TableBase where TItem : TableItemBase => GetTable<TTable>()?.GetItem<TItem>(id);

    public void Destroy() => _tableDic.Clear();
}
