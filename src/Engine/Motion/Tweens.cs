namespace Engine;

/// <summary>Something besides tweens that moves with game time, after the updates of a frame.</summary>
interface IMover
{
    void Advance(float seconds);
}

/// <summary>All running tweens and movers of the game.</summary>
sealed class Tweens
{
    readonly List<TweenRun> _runs = [];
    readonly List<IMover?> _movers = [];

    public void Add(TweenRun run) => _runs.Add(run);

    /// <summary>Leaves a tween to the sequence that takes it.</summary>
    public void Give(TweenRun run) => _runs.RemoveAt(_runs.LastIndexOf(run));

    public void Add(IMover mover) => _movers.Add(mover);

    public void Remove(IMover mover)
    {
        int place = _movers.IndexOf(mover);
        if (place >= 0)
            _movers[place] = null;
    }

    /// <summary>Moves everything to the present time. What starts meanwhile is first moved in the next frame.</summary>
    public void Advance(float seconds)
    {
        double now = Clock.Now;
        int count = _runs.Count;
        for (int i = 0; i < count && i < _runs.Count; i++)
            _runs[i].MoveTo(now - _runs[i].begin);
        DropFinished();
        count = _movers.Count;
        for (int i = 0; i < count; i++)
        {
            if (_movers[i] is { } mover)
                Advance(mover, seconds);
        }
        _movers.RemoveAll(static mover => mover is null);
    }

    /// <summary>Ends all tweens of a target that run now, not those that their hooks start.</summary>
    public void End(object target, bool complete)
    {
        int count = _runs.Count;
        for (int i = 0; i < count && i < _runs.Count; i++)
        {
            var run = _runs[i];
            if (run.IsOver || run.target != target)
                continue;
            if (complete)
                run.Complete();
            else
                run.Kill();
        }
    }

    /// <summary>One that fails would fail in every frame, so it stops.</summary>
    void Advance(IMover mover, float seconds)
    {
        try
        {
            mover.Advance(seconds);
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure);
            Remove(mover);
        }
    }

    void DropFinished()
    {
        int kept = 0;
        for (int i = 0; i < _runs.Count; i++)
        {
            var run = _runs[i];
            if (run.IsOver)
                run.Recycle();
            else
                _runs[kept++] = run;
        }
        _runs.RemoveRange(kept, _runs.Count - kept);
    }
}
