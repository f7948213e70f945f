using Engine;
using Pelko;

namespace QXGame;

/// <summary>Sends one report a frame, in order, so that a burst of them never holds up the game.</summary>
sealed class ReportQueue
{
    readonly Queue<(string Name, IReadOnlyDictionary<string, object?> Parameters)> _waiting = [];

    public void Add(string name, IReadOnlyDictionary<string, object?> parameters)
    {
        _waiting.Enqueue((name, parameters));
        if (_waiting.Count == 1)
            SendAll().Forget();
    }

    async Task SendAll()
    {
        // The one being sent still counts as waiting.
        for (; _waiting.Count > 0; _waiting.Dequeue())
        {
            await Clock.NextFrame();
            var (name, parameters) = _waiting.Peek();
            try
            {
                Report.Receiver(name, parameters);
            }
            catch (Exception fault)
            {
                Log.W($"[LevelDelivery] 遥测发送异常（已隔离）: {name}, {fault.Message}");
            }
        }
    }
}
