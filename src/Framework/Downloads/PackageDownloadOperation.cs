using Engine;

namespace TQ;

/// <summary>Brings one package to the newest version that the content network has for a generation.</summary>
public class PackageDownloadOperation(string packageName, string downloadGeneration, Action<DownloadProgress>? onProgress = null) : AsyncOperation
{
    public enum ESteps
    {
        None,
        TryInitPackage,
        PackageInitializing,
        UpdateVersion,
        UpdateManifest,
        CreateLoader,
        BeginDownload,
        Downloading,
        ClearCache,
        Done,
    }

    public ESteps Step { get; private set; }

    public Action<DownloadProgress>? OnProgress { get; set; } = onProgress;

    /// <summary>The generation.</summary>
    public string GetVersion() => downloadGeneration;

    /// <summary>Added to the request for the newest version.</summary>
    protected virtual string VersionQuery => "";

    protected virtual void Log(string text) => LogKit.I(text);

    /// <summary>Waits before each step.</summary>
    protected virtual Task Pause() => Task.CompletedTask;

    protected override async Task Run(CancellationToken abort)
    {
        Step = ESteps.TryInitPackage;
        if (App.Res.TryGetPackage(packageName) is not { } package)
        {
            Step = ESteps.PackageInitializing;
            package = await App.Res.InitHostPackage(packageName, downloadGeneration)!;
        }
        var remote = package.Remote ?? throw new InvalidOperationException($"No server keeps the package '{packageName}' up to date");
        await Begin(ESteps.UpdateVersion, "更新Package Version...");
        string version = await remote.FetchVersion(VersionQuery, abort);
        await Begin(ESteps.UpdateManifest, "更新资源清单...");
        await remote.FetchList(version, abort);
        await Begin(ESteps.CreateLoader, "创建补丁下载器...");
        int count = remote.Missing.Count;
        Log(count == 0 ? "没有下载文件" : $"需要下载的文件数量：{count}");
        if (count > 0)
        {
            await Begin(ESteps.BeginDownload, "开始下载补丁文件...");
            Step = ESteps.Downloading;
            await remote.Download(new Progress<DownloadProgress>(progress => OnProgress?.Invoke(progress)), abort);
            Log("下载完成");
            Step = ESteps.ClearCache;
            await remote.CleanUp();
        }
        Step = ESteps.Done;
    }

    Task Begin(ESteps step, string text)
    {
        Step = step;
        Log(text);
        return Pause();
    }
}
