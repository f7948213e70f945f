using Engine;

namespace Pelko;

/// <summary>Makes a task of a call that answers through a callback.</summary>
static class PlatformAnswer
{
    /// <summary>In seconds.</summary>
    public const double Patience = 30;

    /// <exception cref="TimeoutException">No answer came in time; one that comes later is dropped.</exception>
    public static async Task<T> Of<T>(Action<Action<T>> call, double patience = Patience)
    {
        var answer = new TaskCompletionSource<T>();
        call(value => answer.TrySetResult(value));
        if (!answer.Task.IsCompleted && await Task.WhenAny(answer.Task, RealClock.Wait(patience)) != answer.Task)
            throw new TimeoutException($"The games platform gave no answer for {patience} s");
        return await answer.Task;
    }
}
