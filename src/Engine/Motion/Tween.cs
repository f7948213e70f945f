using System.Numerics;

namespace Engine;

/// <summary>
/// Moves a value over game time. Exactly one of the completion and the kill hook runs. It dies with its target (a node, a
/// component, or any other object that is killed by hand), also runs on inactive nodes, and a handle that outlives its tween does nothing.
/// </summary>
/// <remarks>
/// Easing, delay, loops and hooks are set in the frame in which it was started; by itself it eases out quadratically. Starting
/// one allocates nothing once warm, as long as the step is a static lambda.
/// </remarks>
public readonly struct Tween
{
    readonly TweenRun? _run;
    readonly int _version;

    Tween(TweenRun run)
    {
        _run = run;
        _version = run.Version;
        Stage.Current.Tweens.Add(run);
    }

    /// <summary>Moves a value from one to another.</summary>
    /// <param name="step">Gets the target and the present value; called at once with the first one.</param>
    public static Tween Run<T>(T target, float from, float to, float seconds, Action<T, float> step) where T : class =>
        new(ValueRun<T, float>.Take(target, from, to, seconds, step));

    /// <inheritdoc cref="Run{T}(T, float, float, float, Action{T, float})"/>
    public static Tween Run<T>(T target, Vector2 from, Vector2 to, float seconds, Action<T, Vector2> step) where T : class =>
        new(ValueRun<T, Vector2>.Take(target, from, to, seconds, step));

    /// <summary>Moves a value on from what it is when the tween's time comes: after any delay, and what goes before it in a sequence.</summary>
    public static Tween To<T>(T target, Func<T, float> read, float to, float seconds, Action<T, float> step) where T : class =>
        new(ValueRun<T, float>.Take(target, read, to, seconds, step));

    /// <inheritdoc cref="To{T}(T, Func{T, float}, float, float, Action{T, float})"/>
    public static Tween To<T>(T target, Func<T, Vector2> read, Vector2 to, float seconds, Action<T, Vector2> step) where T : class =>
        new(ValueRun<T, Vector2>.Take(target, read, to, seconds, step));

    /// <inheritdoc cref="To{T}(T, Func{T, float}, float, float, Action{T, float})"/>
    public static Tween To<T>(T target, Func<T, Color> read, Color to, float seconds, Action<T, Color> step) where T : class =>
        new(ValueRun<T, Color>.Take(target, read, to, seconds, step));

    /// <summary>Waits, then calls.</summary>
    public static Tween Wait(object target, float seconds, Action? then = null)
    {
        var tween = new Tween(ValueRun<object, float>.Take(target, 0, 0, seconds, null));
        return then is null ? tween : tween.OnComplete(then);
    }

    /// <summary>Kills all tweens of a target; with <paramref name="complete"/> each first takes its end value and runs its completion.</summary>
    public static void KillAll(object target, bool complete = false) => Stage.Current.Tweens.End(target, complete);

    public bool IsRunning => Live is not null;

    public Tween Ease(Ease ease)
    {
        if (Live is { } run)
            run.ease = ease;
        return this;
    }

    public Tween Ease(Curve curve)
    {
        if (Live is { } run)
            run.curve = curve;
        return this;
    }

    /// <summary>Ends at the end value's mirror image: the same height on the other side of 0. Only vectors have one.</summary>
    public Tween MirrorEnd()
    {
        Live?.MirrorEnd();
        return this;
    }

    public Tween After(float seconds)
    {
        if (Live is { } run)
            run.delay = seconds;
        return this;
    }

    /// <summary>Runs several times; -1 for ever.</summary>
    /// <param name="yoyo">Every second run goes backwards.</param>
    public Tween Loop(int times, bool yoyo = false)
    {
        if (Live is { } run)
            (run.times, run.yoyo) = (times, yoyo);
        return this;
    }

    public Tween OnStep(Action hook)
    {
        if (Live is { } run)
            run.stepped += hook;
        return this;
    }

    public Tween OnComplete(Action hook)
    {
        if (Live is { } run)
            run.completed += hook;
        return this;
    }

    /// <summary>Runs when the tween is killed before its end, not when it completes.</summary>
    public Tween OnKill(Action hook)
    {
        if (Live is { } run)
            run.killed += hook;
        return this;
    }

    /// <summary>Stops now, where it is.</summary>
    public void Kill() => Live?.Kill();

    /// <summary>Sets the end value and runs the completion, before this returns.</summary>
    public void Complete() => Live?.Complete();

    /// <summary>Hands the tween over to a sequence.</summary>
    internal TweenRun? Give()
    {
        var given = Live;
        if (given is not null)
            Stage.Current.Tweens.Give(given);
        return given;
    }

    TweenRun? Live => _run is { IsOver: false } && _run.Version == _version ? _run : null;
}
