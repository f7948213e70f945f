namespace Engine;

/// <summary>Tweens, waits and calls one after another and side by side. Made, filled and left to run in one frame.</summary>
/// <remarks>Calls run in forward runs only. Killing a sequence kills what of it has not ended.</remarks>
public sealed class Sequence
{
    readonly SequenceRun _run = new();

    public Sequence(object target)
    {
        Target = target;
        _run.Begin(target, 0);
        Stage.Current.Tweens.Add(_run);
    }

    public object Target { get; }

    public bool IsRunning => !_run.IsOver;

    /// <summary>After everything so far.</summary>
    public Sequence Append(Tween tween) => Insert(_run.seconds, tween);

    /// <summary>Together with what was appended last.</summary>
    public Sequence Join(Tween tween) => Insert(_run.LastBegin, tween);

    /// <summary>At a time from the sequence's begin.</summary>
    public Sequence Insert(float seconds, Tween tween)
    {
        _run.Insert(seconds, tween.Give());
        return this;
    }

    public Sequence Wait(float seconds)
    {
        _run.seconds += Math.Max(seconds, 0);
        return this;
    }

    public Sequence Call(Action action) => CallAt(_run.seconds, action);

    public Sequence CallAt(float seconds, Action action)
    {
        _run.Insert(seconds, action);
        return this;
    }

    /// <summary>Runs several times; -1 for ever.</summary>
    /// <param name="yoyo">Every second run goes backwards.</param>
    public Sequence Loop(int times, bool yoyo = false)
    {
        (_run.times, _run.yoyo) = (times, yoyo);
        return this;
    }

    public Sequence OnComplete(Action hook)
    {
        _run.completed += hook;
        return this;
    }

    public void Kill() => _run.Kill();
}
