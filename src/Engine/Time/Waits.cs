namespace Engine;

/// <summary>Tasks that wait for something which is looked at once a frame, in the order in which they began to wait.</summary>
sealed class Waits
{
    readonly record struct Wait(Func<bool> IsOver, TaskCompletionSource Source, CancellationToken Cancel);

    readonly List<Wait> _waiting = [];

    public Task Until(Func<bool> isOver, CancellationToken cancel)
    {
        if (cancel.IsCancellationRequested)
            return Task.FromCanceled(cancel);
        var source = new TaskCompletionSource();
        _waiting.Add(new Wait(isOver, source, cancel));
        return source.Task;
    }

    /// <summary>Ends what is due. What begins to wait meanwhile is looked at in the next frame.</summary>
    public void Run()
    {
        int count = _waiting.Count, kept = 0;
        for (int i = 0; i < count; i++)
        {
            var wait = _waiting[i];
            if (!Ends(wait))
                _waiting[kept++] = wait;
        }
        _waiting.RemoveRange(kept, count - kept);
    }

    static bool Ends(Wait wait)
    {
        if (wait.Cancel.IsCancellationRequested)
            return wait.Source.TrySetCanceled(wait.Cancel);
        try
        {
            return wait.IsOver() && wait.Source.TrySetResult();
        }
        catch (Exception failure)
        {
            return wait.Source.TrySetException(failure);
        }
    }
}
