using Engine;

namespace TQ;

public static partial class Utility
{
    /// <summary>
    /// Calls back later, on the main thread and in game time. Cancelling ends a timer without a further call; a callback that
    /// throws is logged and ends its timer.
    /// </summary>
    public static class Timer
    {
        public static void SetTimeout(int milliseconds, Action? callback, CancellationToken token = default)
        {
            Run().Forget();

            async Task Run()
            {
                await Clock.Wait(milliseconds / 1000.0, token);
                callback?.Invoke();
            }
        }

        /// <param name="loopTimes">How often; -1 for ever, any other number below 2 once.</param>
        public static void SetInterval(
            int milliseconds, Action? callback, Action? complete = null, CancellationToken token = default, int loopTimes = -1)
        {
            int count = 0;
            Repeat(milliseconds, callback, complete, () => loopTimes != -1 && ++count >= loopTimes, token).Forget();
        }

        /// <summary>Calls back for the last time at the first interval that ends after the total time.</summary>
        public static void SetIntervalTime(
            int milliseconds, Action? callback, int totalMilliseconds, Action? complete = null, CancellationToken token = default)
        {
            bool isOver = false;
            SetTimeout(totalMilliseconds, () => isOver = true, token);
            Repeat(milliseconds, callback, complete, () => isOver, token).Forget();
        }

        public static void DelayFrame(int frames, Action? callback, CancellationToken token = default)
        {
            Run().Forget();

            async Task Run()
            {
                await Clock.Frames(frames, token);
                callback?.Invoke();
            }
        }

        static async Task Repeat(int milliseconds, Action? callback, Action? complete, Func<bool> isOver, CancellationToken token)
        {
            do
            {
                await Clock.Wait(milliseconds / 1000.0, token);
                callback?.Invoke();
            }
            while (!isOver());
            complete?.Invoke();
        }
    }
}
