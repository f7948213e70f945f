using Pelko;
using TQ;

namespace QXGame;

/// <summary>Raises events on which the flow of play must not depend: a listener that fails is logged, and play goes on.</summary>
static class Notice
{
    public static void Send(string id) => Guard(id, () => App.Event.DispatchEvent(id));

    /// <param name="kind">What the log calls the listeners.</param>
    public static void Send<T>(string id, T argument, string kind = "业务") => Guard(id, () => App.Event.DispatchEvent(id, argument), kind);

    public static void Send<T1, T2>(string id, T1 first, T2 second) => Guard(id, () => App.Event.DispatchEvent(id, first, second));

    static void Guard(string id, Action dispatch, string kind = "业务")
    {
        try
        {
            dispatch();
        }
        catch (Exception fault)
        {
            Log.E($"[Qx-Game] {id} {kind}回调异常（已隔离）: {fault}");
        }
    }
}
