namespace Engine;

/// <summary>Tasks that wait for something which is looked at once a frame, in the order in which they began to wait.</summary>
sealed class Waits
{
    readonly record struct Wait(Func<bool> IsOver, TaskCompletionSource Source, CancellationToken Cancel);

    List<Wait> waiting = [], looking = [];

    /// <summary>Whether anything waits; an idle game with waits must go on stepping.</summary>
    public bool Any => waiting.Count > 0;

    public Task Until(Func<bool> isOver, CancellationToken cancel)
    {
        if (cancel.IsCancellationRequested)
            return Task.FromCanceled(cancel);
        var source = new TaskCompletionSource();
        waiting.Add(new Wait(isOver, source, cancel));
        return source.Task;
    }

    /// <summary>Ends what is due. What begins to wait meanwhile is looked at in the next frame.</summary>
    public void Run()
    {
        (waiting, looking) = (looking, waiting);
        foreach (var wait in looking)
            Look(wait);
        looking.Clear();
    }

    void Look(Wait wait)
    {
        if (wait.Cancel.IsCancellationRequested)
        {
            wait.Source.TrySetCanceled(wait.Cancel);
            return;
        }
        try
        {
            if (wait.IsOver())
                wait.Source.TrySetResult();
            else
                waiting.Add(wait);
        }
        catch (Exception failure)
        {
            wait.Source.TrySetException(failure);
        }
    }
}
