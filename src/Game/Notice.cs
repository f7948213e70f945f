using Pelko;
using TQ;

namespace QXGame;

/// <summary>
/// Raises events on which the flow of play must not depend: a listener that fails is logged, and play goes on, whatever
/// <see cref="EventBase{T}.Add"/> says of whoever raises an event.
/// </summary>
static class Notice
{
    public static void Send(Event e) => Guard(e.Name, () => e.Raise());

    /// <param name="kind">What the log calls the listeners.</param>
    public static void Send<T>(Event<T> e, T argument, string kind = "业务") => Guard(e.Name, () => e.Raise(argument), kind);

    public static void Send<T1, T2>(Event<T1, T2> e, T1 first, T2 second) => Guard(e.Name, () => e.Raise(first, second));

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
