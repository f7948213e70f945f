using Engine;

namespace TQ;

/// <summary>Downloads packages in the order of their urgency: all of one priority side by side, then those of the next.</summary>
public sealed class DownLoadTaskQueueMgr : Singleton<DownLoadTaskQueueMgr>
{
    const string _tag = "[DownLoadTaskQueueMgr]";

    readonly List<DownloadTask> _waiting = [], _downloading = [];
    TaskCompletionSource? _pauseTaskSource;
    bool _isDraining;

    /// <summary>Whether packages of this priority get a second try, at normal priority, before they count as failed.</summary>
    public static bool CheckCanReDowndload(EDownloadTaskPriority priority) => priority >= EDownloadTaskPriority.High;

    /// <summary>Asks for a package. The answer comes to the listeners, at once when the package is there.</summary>
    /// <param name="version">See <see cref="PackageDownloadMgr.IsCachedPackage"/>.</param>
    /// <param name="immediately">Sets aside what is less urgent and under way.</param>
    public void StartDownload(
        string packageName, string generation, string? version = "", EDownloadTaskPriority priority = EDownloadTaskPriority.Normal,
        Action<string>? onSuccess = null, Action<string>? onFail = null, Action<string, float>? onProgress = null, bool immediately = false)
    {
        if (string.IsNullOrEmpty(packageName) || string.IsNullOrEmpty(generation))
        {
            LogKit.E($"{_tag} DownLoadTaskMgr StartDownload: Invalid Task packageName or generation!!");
            onFail?.Invoke(packageName);
            return;
        }
        if (PackageDownloadMgr.Instance.IsCachedPackage(packageName, generation, version))
        {
            LogKit.I($"{_tag} DownLoadTaskMgr StartDownload: package({packageName}, {generation}) is allready cached!!!");
            onSuccess?.Invoke(packageName);
            return;
        }
        var task = new DownloadTask(packageName, generation, version, priority);
        task.AttachCallback(onSuccess, onFail, onProgress);
        LogKit.I($"{_tag} DownLoadTaskMgr StartDownload: {packageName}, {generation}, {priority}, {Place(task, immediately)}");
    }

    /// <summary>Stops all downloads until <see cref="ResumeDownload"/>; what has come of them stays.</summary>
    public void PauseDownload()
    {
        _pauseTaskSource ??= new TaskCompletionSource();
        CancelDownload();
    }

    public void ResumeDownload()
    {
        var pause = _pauseTaskSource;
        _pauseTaskSource = null;
        pause?.SetResult();
    }

    /// <returns>What becomes of the task, for the log.</returns>
    string Place(DownloadTask task, bool immediately)
    {
        if (_downloading.Find(task.IsFor) is { IsOver: false } running)
        {
            running.AttachCallback(task);
            return "相同packageName任务加入下载队列";
        }
        if (_downloading is not [var first, ..])
        {
            AddTaskToQueue(task);
            StartDownloadInternal().Forget();
            return "没有正在下载的任务组，直接加入队列并开始下载";
        }
        bool isCancelled = _downloading.Exists(static running => running.Status == EDownloadTaskStatus.DownloadCancel);
        if (task.Priority == first.Priority && !isCancelled)
        {
            _downloading.Add(task);
            task.Start();
            return "同一优先级任务加入下载队列";
        }
        AddTaskToQueue(task);
        if (task.Priority <= first.Priority)
            return "新任务优先级低于正在下载的任务组，加入等待队列";
        if (!immediately)
            return "新任务优先级高于正在下载的任务组，加入等待队列";
        CancelDownload();
        return "终止当前任务 开始新的高优先级任务";
    }

    /// <summary>Of two tasks for one package the more urgent stays, and answers for both.</summary>
    void AddTaskToQueue(DownloadTask task)
    {
        if (_waiting.Find(task.IsFor) is { } queued)
        {
            if (queued.Priority >= task.Priority)
            {
                queued.AttachCallback(task);
                return;
            }
            _waiting.Remove(queued);
            task.AttachCallback(queued);
        }
        _waiting.Add(task);
    }

    void CancelDownload() => _downloading.ForEach(static task => task.Cancel());

    async Task StartDownloadInternal()
    {
        if (_isDraining)
            return;
        _isDraining = true;
        while (_waiting.Count > 0)
        {
            while (_pauseTaskSource is { } pause)
            {
                LogKit.I($"{_tag} 暂停下载");
                await pause.Task;
                LogKit.I($"{_tag} 恢复下载");
            }
            var first = _waiting.Min()!;
            var group = _waiting.FindAll(task => task.CompareTo(first) == 0);
            _waiting.RemoveAll(group.Contains);
            _downloading.AddRange(group);
            group.ForEach(static task => task.Start());
            while (_downloading.Find(static task => !task.Attempt.IsCompleted) is { } busy)
                await busy.Attempt;
            group = _downloading.FindAll(static task => task.ReActive());
            _downloading.Clear();
            group.ForEach(AddTaskToQueue);
        }
        _isDraining = false;
    }
}
