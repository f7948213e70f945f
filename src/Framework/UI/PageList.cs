using System.Numerics;
using Engine;

namespace TQ;

/// <summary>Has the list beside it turn one page a swipe, however hard. A swipe that comes to nothing goes back.</summary>
public sealed class PageList : Component
{
    /// <summary>Units a second below which a finger has not swiped, but let go.</summary>
    const float SlowestSwipe = 50;

    ListView _list = null!;

    protected override void OnWake() => _list = Get<ListView>()!;

    protected override void OnEnable() => Get<ScrollView>()!.DragEnded += Turn;

    protected override void OnDisable() => Get<ScrollView>()!.DragEnded -= Turn;

    void Turn(Vector2 speed)
    {
        if (_list.Current is not (>= 0 and var page))
            return;
        // The nearest page may be the next one already.
        float way = _list.GetDistance(page);
        if (speed.X >= SlowestSwipe && way >= 0)
            page--;
        else if (speed.X <= -SlowestSwipe && way <= 0)
            page++;
        _list.GlideTo(Math.Clamp(page, 0, _list.Count - 1));
    }
}
