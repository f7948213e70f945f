namespace Pelko;

/// <summary>
/// Takes changes to the storage in the order in which they were made, without keeping the caller waiting. What gathers
/// while the storage is busy goes there together. A failed write is logged and tried again with the next one.
/// </summary>
sealed class PropertyWriter(IPropertyStorage storage)
{
    readonly Lock _lock = new();
    readonly Queue<Step> _steps = new();
    readonly Dictionary<PropertyKey, string?> _unsaved = [];
    Batch? _open;
    Task _work = Task.CompletedTask;

    /// <summary>Called with the number of changes each time some have been written.</summary>
    public Action<int>? Written { get; init; }

    /// <param name="text">Null removes the key.</param>
    /// <returns>Whether the change has reached the storage; never fails.</returns>
    public Task<bool> Write(PropertyKey key, string? text)
    {
        lock (_lock)
        {
            var batch = OpenBatch();
            batch.Texts[key] = text;
            batch.Changes++;
            return batch.Done.Task;
        }
    }

    /// <summary>The changes reach the storage together or not at all.</summary>
    public Task<bool> WriteAll(IReadOnlyDictionary<PropertyKey, string> texts)
    {
        lock (_lock)
        {
            var batch = OpenBatch();
            foreach (var (key, text) in texts)
                batch.Texts[key] = text;
            batch.Changes += texts.Count;
            return batch.Done.Task;
        }
    }

    /// <summary>Removes after all earlier changes and before all later ones.</summary>
    /// <param name="covers">Which keys the removal is about.</param>
    public Task<bool> RemoveAll(Func<Task> remove, Func<PropertyKey, bool> covers)
    {
        lock (_lock)
        {
            var step = new Removal(remove, covers);
            Add(step);
            _open = null;
            return step.Done.Task;
        }
    }

    /// <summary>Completes when every change made so far has been tried, the failed ones once more.</summary>
    /// <returns>Whether everything has reached the storage.</returns>
    public async Task<bool> Finish()
    {
        Task<bool> last;
        lock (_lock)
            last = OpenBatch().Done.Task;
        return await last.ConfigureAwait(false);
    }

    Batch OpenBatch()
    {
        if (_open is null)
            Add(_open = new Batch());
        return _open;
    }

    void Add(Step step)
    {
        _steps.Enqueue(step);
        if (_work.IsCompleted)
            _work = Task.Run(Work);
    }

    async Task Work()
    {
        while (Next() is { } step)
        {
            var isDone = step is Removal removal ? Remove(removal) : Write((Batch)step);
            step.Done.SetResult(await isDone.ConfigureAwait(false));
        }
    }

    Step? Next()
    {
        lock (_lock)
        {
            if (!_steps.TryDequeue(out var step))
            {
                _work = Task.CompletedTask;
                return null;
            }
            if (step == _open)
                _open = null;
            return step;
        }
    }

    async Task<bool> Write(Batch batch)
    {
        foreach (var (key, text) in _unsaved)
            batch.Texts.TryAdd(key, text);
        try
        {
            var texts = batch.Texts.Where(t => t.Value is not null).ToDictionary(t => t.Key, t => t.Value!);
            if (texts.Count > 0 && !await storage.SetProperties(texts).ConfigureAwait(false))
                throw new IOException("The storage refused the values");
            foreach (var (key, _) in batch.Texts.Where(t => t.Value is null))
                await storage.RemoveProperty(key).ConfigureAwait(false);
            _unsaved.Clear();
            Written?.Invoke(batch.Changes);
            return true;
        }
        catch (Exception e)
        {
            var newly = batch.Texts.Keys.Where(key => !_unsaved.ContainsKey(key)).ToList();
            foreach (var (key, text) in batch.Texts)
                _unsaved[key] = text;
            Log.E($"{_unsaved.Count} properties are not saved yet, newly [{string.Join(", ", newly)}]", nameof(PelkoProperty), e);
            return false;
        }
    }

    async Task<bool> Remove(Removal removal)
    {
        foreach (var key in _unsaved.Keys.Where(removal.Covers).ToList())
            _unsaved.Remove(key);
        try
        {
            await removal.Run().ConfigureAwait(false);
            return true;
        }
        catch (Exception e)
        {
            Log.E("Properties could not be removed", nameof(PelkoProperty), e);
            return false;
        }
    }

    abstract class Step
    {
        public TaskCompletionSource<bool> Done { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);
    }

    sealed class Batch : Step
    {
        public Dictionary<PropertyKey, string?> Texts { get; } = [];

        public int Changes { get; set; }
    }

    sealed class Removal(Func<Task> run, Func<PropertyKey, bool> covers) : Step
    {
        public Func<Task> Run => run;

        public Func<PropertyKey, bool> Covers => covers;
    }
}
