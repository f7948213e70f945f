namespace Pelko;

/// <summary>
/// Takes changes to the storage in the order in which they were made, without keeping the caller waiting. What one frame changes
/// goes there together, so that a killed game leaves no half of it; whole frames gather while the storage is busy. A failed
/// write is logged and tried again with the next one.
/// </summary>
sealed class PropertyWriter(IPropertyStorage storage)
{
    /// <summary>Where no frames run, or one takes longer, changes wait no longer than this for each other.</summary>
    static readonly TimeSpan _longestFrame = TimeSpan.FromSeconds(1);

    readonly Lock _lock = new();
    readonly Queue<Step> _steps = new();
    readonly Dictionary<PropertyKey, string?> _unsaved = [];
    Batch? _open;
    bool _followsFrames, _isAwaited;
    Task _work = Task.CompletedTask;

    /// <summary>Called with the number of changes each time some have been written.</summary>
    public Action<int>? Written { get; init; }

    /// <summary>Called each time something could not be written.</summary>
    public Action? Refused { get; init; }

    /// <summary>Sends off what the frame has changed. Until the first call nothing waits for a frame's end.</summary>
    public void EndFrame()
    {
        lock (_lock)
        {
            _followsFrames = true;
            if (_isAwaited)
                Close();
            else
                _open?.IsWhole = true;
        }
    }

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
            Close();
            Add(step);
            return step.Done.Task;
        }
    }

    /// <summary>Completes when every change made so far has been tried, the failed ones once more.</summary>
    /// <returns>Whether everything has reached the storage.</returns>
    public async Task<bool> Finish()
    {
        Task last;
        lock (_lock)
        {
            last = OpenBatch().Done.Task;
            Close();
        }
        await last.ConfigureAwait(false);
        return _unsaved.Count == 0;
    }

    Batch OpenBatch()
    {
        if (_open is null)
            Add(_open = new Batch());
        _open.IsWhole = false;
        return _open;
    }

    void Close()
    {
        _open?.Closed.SetResult();
        _open = null;
        _isAwaited = false;
    }

    void Add(Step step)
    {
        _steps.Enqueue(step);
        if (_work.IsCompleted)
            _work = Task.Run(Work);
    }

    async Task Work()
    {
        while (await Next().ConfigureAwait(false) is { } step)
        {
            var isDone = step is Removal removal ? Remove(removal) : Write((Batch)step);
            step.Done.SetResult(await isDone.ConfigureAwait(false));
        }
    }

    /// <summary>Takes the next step; a batch only when no frame is in the middle of filling it.</summary>
    async Task<Step?> Next()
    {
        Step? step;
        lock (_lock)
        {
            if (!_steps.TryPeek(out step))
            {
                _work = Task.CompletedTask;
                return null;
            }
            if (step == _open && (_open.IsWhole || !_followsFrames))
                Close();
            _isAwaited = step == _open;
        }
        if (step is Batch batch)
            await batch.Closed.Task.WaitAsync(_longestFrame).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        lock (_lock)
        {
            if (step == _open)
                Close();
            return _steps.Dequeue();
        }
    }

    /// <returns>Whether the batch's own changes are written; older ones may still wait.</returns>
    async Task<bool> Write(Batch batch)
    {
        Dictionary<PropertyKey, string?> texts = new(batch.Texts);
        foreach (var (key, text) in _unsaved)
            texts.TryAdd(key, text);
        if (await TryWrite(texts).ConfigureAwait(false) is { } fault)
            await WriteEach(texts, fault).ConfigureAwait(false);
        else
            _unsaved.Clear();
        bool isDone = !batch.Texts.Keys.Any(_unsaved.ContainsKey);
        if (isDone)
            Written?.Invoke(batch.Changes);
        return isDone;
    }

    /// <summary>Writes one after another, so that what can't be written doesn't hold back the rest.</summary>
    async Task WriteEach(Dictionary<PropertyKey, string?> texts, Exception fault)
    {
        List<PropertyKey> newly = [];
        foreach (var (key, text) in texts)
        {
            if (await TryWrite(new() { [key] = text }).ConfigureAwait(false) is null)
            {
                _unsaved.Remove(key);
                continue;
            }
            if (!_unsaved.ContainsKey(key))
                newly.Add(key);
            _unsaved[key] = text;
        }
        if (newly.Count > 0)
            Log.E($"{_unsaved.Count} properties are not saved yet, newly [{string.Join(", ", newly)}]", nameof(PelkoProperty), fault);
        if (_unsaved.Count > 0)
            Refused?.Invoke();
    }

    /// <returns>Why nothing was written; null when all was.</returns>
    async Task<Exception?> TryWrite(Dictionary<PropertyKey, string?> texts)
    {
        try
        {
            var present = texts.Where(t => t.Value is not null).ToDictionary(t => t.Key, t => t.Value!);
            if (present.Count > 0 && !await storage.SetProperties(present).ConfigureAwait(false))
                return new IOException("The storage refused the values");
            foreach (var (key, _) in texts.Where(t => t.Value is null))
                await storage.RemoveProperty(key).ConfigureAwait(false);
            return null;
        }
        catch (Exception fault)
        {
            return fault;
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
        /// <summary>The frame is over that made the last change.</summary>
        public bool IsWhole { get; set; }

        /// <summary>Ends when nothing more can join.</summary>
        public TaskCompletionSource Closed { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);

        public Dictionary<PropertyKey, string?> Texts { get; } = [];

        public int Changes { get; set; }
    }

    sealed class Removal(Func<Task> run, Func<PropertyKey, bool> covers) : Step
    {
        public Func<Task> Run => run;

        public Func<PropertyKey, bool> Covers => covers;
    }
}
