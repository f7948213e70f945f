using Engine;

namespace TQ;

public enum EDownloadTaskPriority
{
    VeryLow,
    Low,
    Normal,
    High,
    VeryHigh,
}

public enum EDownloadTaskStatus
{
    DownloadWaitting,
    Downloading,
    DownloadCancel,
    DownloadSuccess,
    DownloadFailed,
}

/// <summary>A package that somebody wants on the device. The most urgent comes first, and what failed before comes after its equals.</summary>
public sealed class DownloadTask(string packageName, string generation, string? version, EDownloadTaskPriority priority) : IComparable<DownloadTask>
{
    Action<string>? _onSuccess, _onFail;
    Action<string, float>? _onProgress;
    CancellationTokenSource _cancel = new();

    public string PackageName => packageName;

    public string Generation => generation;

    public EDownloadTaskPriority Priority { get; private set; } = priority;

    public EDownloadTaskStatus Status { get; private set; }

    /// <summary>Whether it failed once and was taken up again.</summary>
    public bool IsReActive { get; private set; }

    /// <summary>Whether all who wait for it have had their answer.</summary>
    internal bool IsOver => Status == EDownloadTaskStatus.DownloadSuccess || (Status == EDownloadTaskStatus.DownloadFailed && !IsTriedAgain);

    /// <summary>Ends with the present attempt, and never fails.</summary>
    internal Task Attempt { get; private set; } = Task.CompletedTask;

    bool IsTriedAgain => DownLoadTaskQueueMgr.CheckCanReDowndload(Priority);

    public int CompareTo(DownloadTask? other) =>
        other is null ? -1 : (other.Priority, IsReActive).CompareTo((Priority, other.IsReActive));

    /// <summary>Adds listeners, which are called in this order.</summary>
    public void AttachCallback(Action<string>? onSuccess, Action<string>? onFail, Action<string, float>? onProgress)
    {
        _onSuccess += onSuccess;
        _onFail += onFail;
        _onProgress += onProgress;
    }

    internal void AttachCallback(DownloadTask other) => AttachCallback(other._onSuccess, other._onFail, other._onProgress);

    internal bool IsFor(DownloadTask other) => (packageName, generation) == (other.PackageName, other.Generation);

    internal void Start() => Attempt = Download();

    internal void Cancel()
    {
        if (Status != EDownloadTaskStatus.Downloading)
            return;
        Status = EDownloadTaskStatus.DownloadCancel;
        _cancel.Cancel();
    }

    /// <summary>Has it wait anew when it was cancelled, or has failed and gets another try.</summary>
    /// <returns>Whether it does.</returns>
    internal bool ReActive()
    {
        if (Status == EDownloadTaskStatus.DownloadFailed && IsTriedAgain)
            (Priority, IsReActive) = (EDownloadTaskPriority.Normal, true);
        else if (Status != EDownloadTaskStatus.DownloadCancel)
            return false;
        Status = EDownloadTaskStatus.DownloadWaitting;
        return true;
    }

    async Task Download()
    {
        Status = EDownloadTaskStatus.Downloading;
        _cancel = new CancellationTokenSource();
        var end = EDownloadTaskStatus.DownloadFailed;
        try
        {
            await PackageDownloadMgr.Instance.DownLoadPackage(
                packageName, generation, version, onProgress: progress => _onProgress?.Invoke(packageName, progress), cancel: _cancel.Token);
            end = EDownloadTaskStatus.DownloadSuccess;
        }
        catch (Exception failure)
        {
            LogKit.W($"{packageName}: {failure.Message}");
        }
        if (Status == EDownloadTaskStatus.DownloadCancel)
            return;
        Status = end;
        if (IsOver)
            Isolated.Raise(end == EDownloadTaskStatus.DownloadSuccess ? _onSuccess : _onFail, packageName);
    }
}
