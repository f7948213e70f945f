using System.Numerics;

namespace Engine;

/// <summary>Turns fingers into events for what lies under them on the canvases. A finger belongs to what it went down on until it goes up.</summary>
sealed class CanvasPointers(Stage stage)
{
    /// <summary>How far a finger may stray before its touch is a drag, in dp.</summary>
    const float DragThreshold = 8;

    /// <summary>A finger and the components that its events go to, found when it went down.</summary>
    sealed class Press(PointerEvent e, Node hit)
    {
        public PointerEvent Event => e;
        public IPointerUp? Up = Pointers.FindHandler<IPointerUp>(hit);
        public IPointerClick? Click = Pointers.FindHandler<IPointerClick>(hit);
        public readonly IPointerExit? Exit = Pointers.FindHandler<IPointerExit>(hit);
        public IDrag? Drag = Pointers.FindHandler<IDrag>(hit);
        public bool Inside = true;
    }

    readonly Dictionary<int, Press> _presses = [];

    /// <returns>Whether something on a canvas took the finger.</returns>
    public bool Down(int finger, Vector2 at)
    {
        _presses.Remove(finger);
        if (FindHit(at) is not { } hit)
            return false;
        var press = new Press(new PointerEvent { Finger = finger, Position = at, Start = at }, hit.Node);
        _presses[finger] = press;
        Send(Pointers.FindHandler<IPointerDown>(hit.Node), press.Event, static (handler, e) => handler.OnPointerDown(e));
        Send(press.Drag as IDragPrepare, press.Event, static (handler, e) => handler.OnDragPrepare(e));
        return true;
    }

    public void Move(int finger, Vector2 at)
    {
        if (!_presses.TryGetValue(finger, out var press) || at == press.Event.Position)
            return;
        var e = press.Event;
        e.Delta = at - e.Position;
        e.Position = at;
        TellExit(press);
        if (!e.IsDragging && press.Drag is not null && Vector2.Distance(at, e.Start) > DragThreshold * stage.Settings.Screen.Dpi / 160)
            BeginDrag(press);
        if (e.IsDragging)
            Send(press.Drag, e, static (handler, e) => handler.OnDrag(e));
    }

    /// <summary>The finger leaves the glass; the system may also take it away, which ends it without a click.</summary>
    public void Up(int finger, Vector2 at, bool cancelled = false)
    {
        Move(finger, at);
        if (!_presses.Remove(finger, out var press))
            return;
        var e = press.Event;
        e.Delta = Vector2.Zero;
        bool clicks = !cancelled && press.Click is not null && Pointers.FindHandler<IPointerClick>(FindHit(at)?.Node) == press.Click;
        Send(press.Up, e, static (handler, e) => handler.OnPointerUp(e));
        if (clicks)
            Send(press.Click, e, static (handler, e) => handler.OnPointerClick(e));
        if (e.IsDragging)
            Send(press.Drag as IDragEnd, e, static (handler, e) => handler.OnDragEnd(e));
        e.IsDragging = false;
    }

    /// <param name="notches">Up and away from the player is positive.</param>
    /// <returns>Whether something on a canvas lies there.</returns>
    public bool Scroll(float notches, Vector2 at)
    {
        if (FindHit(at) is not { } hit)
            return false;
        Pointers.Forward<IWheel>(hit.Node, handler => handler.OnWheel(notches));
        return true;
    }

    /// <summary>What a finger would go down on there. Beside the screen it is what reaches to the screen's edge.</summary>
    public Graphic? FindHit(Vector2 at)
    {
        var screen = stage.Settings.Screen;
        at = Vector2.Clamp(at, Vector2.Zero, new Vector2(screen.Width - 1, screen.Height - 1));
        foreach (var (drawn, camera) in stage.Painter.TopFirst())
        {
            if (drawn is Graphic { takesTouches: true } graphic && IsHit(graphic, camera.ScreenToWorld(at)))
                return graphic;
        }
        return null;
    }

    /// <summary>From now on the touch moves something: what was pressed is released and will not be clicked.</summary>
    static void BeginDrag(Press press)
    {
        var e = press.Event;
        e.IsDragging = true;
        press.Click = null;
        if (press.Up != press.Drag as IPointerUp)
        {
            Send(press.Up, e, static (handler, e) => handler.OnPointerUp(e));
            press.Up = null;
        }
        // What has been switched off misses the begin, so the rest of this drag is not for it either.
        if (press.Drag is not Component { IsActive: true })
            press.Drag = null;
        Send(press.Drag as IDragBegin, e, static (handler, e) => handler.OnDragBegin(e));
    }

    static void TellExit(Press press)
    {
        if (press.Exit is not Component { Node.Rect: { } rect })
            return;
        bool inside = rect.Contains(press.Event.Position);
        if (press.Inside && !inside)
            Send(press.Exit, press.Event, static (handler, e) => handler.OnPointerExit(e));
        press.Inside = inside;
    }

    /// <summary>Handlers may have been destroyed or switched off since the finger went down; then the event is dropped.</summary>
    static void Send<T>(T? handler, PointerEvent e, Action<T, PointerEvent> handle) where T : class
    {
        if (handler is Component { IsActive: true } component)
            Lives.Run(component, _ => handle(handler, e));
    }

    static bool IsHit(Graphic graphic, Vector2 world)
    {
        if (!graphic.IsActive || graphic.Node.Rect is not { } rect || !rect.Holds(graphic.Node.PointFromWorld(world)))
            return false;
        for (var node = graphic.Node; node is not null; node = node.Parent)
        {
            if (node.Get<CanvasGroup>() is { Enabled: true, takesTouches: false } || node.Get<Canvas>() is { takesTouches: false })
                return false;
        }
        return graphic.Mask?.ShowsAt(world) != false;
    }
}
