using Engine;

namespace TQ;

/// <summary>Downloads packages, each once at a time, and remembers which version came last for which generation of the content.</summary>
public sealed class PackageDownloadMgr : Singleton<PackageDownloadMgr>
{
    readonly Dictionary<string, PackageDownloadOperation> _downloadOperations = [];

    /// <returns>"" when none came.</returns>
    public static string GetStoredVersion(string packageName, string generation) =>
        App.LocalStorage.GetData(Define.LocalStorage.GetVersionKey(packageName, generation), "");

    /// <summary>Whether a package is open and all there.</summary>
    /// <param name="version">Null for any; "" for the one that came last for the generation.</param>
    public bool IsCachedPackage(string packageName, string generation, string? version) =>
        App.Res.TryGetPackage(packageName) is { } package && package.IsAllCache(version == "" ? GetStoredVersion(packageName, generation) : version);

    /// <summary>Makes a package ready, downloading it where it is not all there. One that the program never updates is just opened.</summary>
    /// <inheritdoc cref="IsCachedPackage"/>
    /// <exception cref="IOException">It can't be had.</exception>
    public async Task DownLoadPackage(
        string packageName, string generation, string? version, Action<float>? onProgress = null, CancellationToken cancel = default)
    {
        if (GameSettingData.Setting?.GetDefaultPackageElement(packageName) is { playMode: not PlayMode.Host })
        {
            await (App.Res.InitSimulatePackage(packageName) ?? Task.CompletedTask);
            onProgress?.Invoke(1);
            return;
        }
        if (string.IsNullOrEmpty(generation))
        {
            LogKit.E("generation is null");
            throw new ArgumentException($"'{packageName}' was asked for without a generation");
        }
        if (version == "")
            version = GetStoredVersion(packageName, generation);
        LogKit.I($"获取本地版本号：{version}, {generation}, {packageName}");
        var package = App.Res.TryGetPackage(packageName) ?? await App.Res.InitHostPackage(packageName, generation)!;
        if (package.Remote is { Version: not "", IsWhole: true } remote && (version ?? remote.Version) == remote.Version)
            return;
        cancel.ThrowIfCancellationRequested();
        using var abort = cancel.Register(() => AbortDownload(packageName));
        var operation = await DownLoadPackage(packageName, generation, progress => onProgress?.Invoke((float)progress.BytesDone / progress.Bytes));
        if (operation.Status != EOperationStatus.Succeed)
            throw new IOException(operation.Error == "" ? "Fail" : operation.Error);
        string came = package.Remote!.Version;
        LogKit.I($"设置版本号：{came}, {generation}");
        App.LocalStorage.SetData(Define.LocalStorage.GetVersionKey(packageName, generation), came);
    }

    /// <summary>Downloads a package, or joins who does so already for the same generation.</summary>
    /// <returns>The operation, which has ended.</returns>
    public async Task<PackageDownloadOperation> DownLoadPackage(string packageName, string generation, Action<DownloadProgress>? onProgress = null)
    {
        PackageDownloadOperation? operation;
        while (_downloadOperations.TryGetValue(packageName, out operation))
        {
            LogKit.E($"已经存在下载任务：packageName{packageName}, downloading version{operation.GetVersion()}, new version{generation}");
            if (operation.GetVersion() == generation)
                break;
            await Finish(packageName, operation);
        }
        if (operation is null)
        {
            _downloadOperations[packageName] = operation = new PackageDownloadOperation(packageName, generation);
            App.Res.GetRemoteServices(packageName)?.SetGeneration(generation);
            Utility.Operation.StartOperation(operation);
        }
        operation.OnProgress += onProgress;
        await Finish(packageName, operation);
        return operation;
    }

    public void AbortDownload(string packageName)
    {
        if (_downloadOperations.Remove(packageName, out var operation))
            operation.Abort();
    }

    public void AbortAllDownload()
    {
        foreach (string packageName in _downloadOperations.Keys.ToList())
            AbortDownload(packageName);
    }

    async Task Finish(string packageName, PackageDownloadOperation operation)
    {
        await operation.End;
        // After an abort another one may have taken its place.
        if (_downloadOperations.GetValueOrDefault(packageName) == operation)
            _downloadOperations.Remove(packageName);
    }
}
