using System.Numerics;

namespace Engine;

/// <summary>
/// Moves a value over game time. Exactly one of the completion and the kill hook runs. It dies with its target (a node, a
/// component, or any other object that is killed by hand), also runs on inactive nodes, and a handle that outlives its tween does nothing.
/// </summary>
/// <remarks>Default easing is quadratic ease-out. Starting one allocates nothing once warm, as long as the step is a static lambda.</remarks>
public readonly struct Tween
{
    // Starts. The step gets the target and the present value; it runs once at once with the first value.

    public static Tween Run<T>(T target, float from, float to, float seconds, Action<T, float> step) where T : class => throw new NotImplementedException();

    public static Tween Run<T>(T target, Vector2 from, Vector2 to, float seconds, Action<T, Vector2> step) where T : class => throw new NotImplementedException();

    public static Tween Run<T>(T target, Color from, Color to, float seconds, Action<T, Color> step) where T : class => throw new NotImplementedException();

    /// <summary>Waits, then calls.</summary>
    public static Tween Wait(object target, float seconds, Action? then = null) => throw new NotImplementedException();

    /// <summary>Kills all tweens of a target; with <paramref name="complete"/> each first takes its end value and runs its completion.</summary>
    public static void KillAll(object target, bool complete = false) => throw new NotImplementedException();

    public bool IsRunning => throw new NotImplementedException();

    // Settings, to be made in the frame in which the tween was started.

    public Tween Ease(Ease ease) => throw new NotImplementedException();

    public Tween Ease(Curve curve) => throw new NotImplementedException();

    public Tween After(float seconds) => throw new NotImplementedException();

    /// <summary>Runs several times; -1 for ever.</summary>
    /// <param name="yoyo">Every second run goes backwards.</param>
    public Tween Loop(int times, bool yoyo = false) => throw new NotImplementedException();

    public Tween OnStart(Action hook) => throw new NotImplementedException();

    public Tween OnStep(Action hook) => throw new NotImplementedException();

    public Tween OnComplete(Action hook) => throw new NotImplementedException();

    /// <summary>Runs when the tween is killed before its end, not when it completes.</summary>
    public Tween OnKill(Action hook) => throw new NotImplementedException();

    /// <summary>Stops now, where it is.</summary>
    public void Kill() => throw new NotImplementedException();

    /// <summary>Sets the end value and runs the completion, before this returns.</summary>
    public void Complete() => throw new NotImplementedException();

    /// <summary>Ends when the tween has completed or was killed.</summary>
    public Task ToTask() => throw new NotImplementedException();
}

/// <summary>Tweens, waits and calls one after another and side by side. Made, filled and left to run in one frame.</summary>
public sealed class Sequence(object target)
{
    public object Target => target;

    public bool IsRunning => throw new NotImplementedException();

    /// <summary>After everything so far.</summary>
    public Sequence Append(Tween tween) => throw new NotImplementedException();

    /// <summary>Together with what was appended last.</summary>
    public Sequence Join(Tween tween) => throw new NotImplementedException();

    /// <summary>At a time from the sequence's begin.</summary>
    public Sequence Insert(float seconds, Tween tween) => throw new NotImplementedException();

    public Sequence Wait(float seconds) => throw new NotImplementedException();

    public Sequence Call(Action action) => throw new NotImplementedException();

    public Sequence CallAt(float seconds, Action action) => throw new NotImplementedException();

    public Sequence Loop(int times, bool yoyo = false) => throw new NotImplementedException();

    public Sequence OnComplete(Action hook) => throw new NotImplementedException();

    public Sequence OnKill(Action hook) => throw new NotImplementedException();

    public void Kill() => throw new NotImplementedException();

    public void Complete() => throw new NotImplementedException();

    public Task ToTask() => throw new NotImplementedException();
}

/// <summary>The usual tweens by name. Each starts from the present value.</summary>
public static class TweenExtensions
{
    public static Tween MoveTo(this Node node, Vector2 place, float seconds) => throw new NotImplementedException();

    public static Tween ScaleTo(this Node node, float scale, float seconds) => throw new NotImplementedException();

    public static Tween ScaleTo(this Node node, Vector2 scale, float seconds) => throw new NotImplementedException();

    public static Tween TurnTo(this Node node, float angle, float seconds) => throw new NotImplementedException();

    public static Tween AnchorTo(this Rect rect, Vector2 position, float seconds) => throw new NotImplementedException();

    public static Tween FadeTo(this CanvasGroup group, float alpha, float seconds) => throw new NotImplementedException();

    public static Tween FadeTo(this Graphic graphic, float alpha, float seconds) => throw new NotImplementedException();

    public static Tween ColorTo(this Graphic graphic, Color color, float seconds) => throw new NotImplementedException();

    public static Tween ColorTo(this Renderer renderer, Color color, float seconds) => throw new NotImplementedException();

    /// <summary>Moves the node about its place, less and less, and leaves it where it was.</summary>
    /// <param name="vibrato">Swings a second.</param>
    /// <param name="randomness">How far, in degrees, each swing leaves the line of the one before.</param>
    public static Tween Shake(this Node node, float seconds, float strength, int vibrato = 10, float randomness = 90) => throw new NotImplementedException();

    /// <summary>Moves the node in the world on a smooth curve through all points (Catmull-Rom), at even speed before easing.</summary>
    public static Tween FollowPath(this Node node, ReadOnlySpan<Vector2> points, float seconds) => throw new NotImplementedException();
}

/// <summary>All running tweens of the game.</summary>
sealed class Tweens
{
    public bool Any => false;

    public void Advance(float seconds)
    {
    }
}
