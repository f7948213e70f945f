namespace TQ;

public enum EOperationStatus
{
    None,
    Processing,
    Succeed,
    Failed,
}

/// <summary>Longer work on the main thread that tells how it ended. <see cref="Utility.Operation"/> starts it, once.</summary>
public abstract class AsyncOperation
{
    readonly CancellationTokenSource _abort = new();

    public EOperationStatus Status { get; private set; }

    /// <summary>Why it failed; "" when it was aborted.</summary>
    public string Error { get; private set; } = "";

    /// <summary>Ends with the operation, and never fails.</summary>
    public Task End { get; private set; } = Task.CompletedTask;

    /// <summary>Has it fail soon.</summary>
    public void Abort() => _abort.Cancel();

    internal void Start() => End = Work();

    /// <summary>What it throws is why the operation failed.</summary>
    protected abstract Task Run(CancellationToken abort);

    async Task Work()
    {
        Status = EOperationStatus.Processing;
        try
        {
            await Run(_abort.Token);
            Status = EOperationStatus.Succeed;
        }
        catch (Exception failure)
        {
            Status = EOperationStatus.Failed;
            if (_abort.IsCancellationRequested)
                return;
            Error = failure.Message;
            LogKit.E(Error);
        }
    }
}
