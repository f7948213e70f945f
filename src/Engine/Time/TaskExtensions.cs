namespace Engine;

public static class TaskExtensions
{
    /// <summary>Lets a task run that nobody awaits. Its failure is logged; being cancelled is none.</summary>
    public static async void Forget(this Task task)
    {
        try
        {
            await task;
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure, "Task that nobody awaited");
        }
    }
}
