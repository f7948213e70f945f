namespace Engine;

/// <summary>Something besides tweens that moves with game time, after the updates of a frame.</summary>
interface IMover
{
    void Advance(float seconds);
}

/// <summary>All running tweens and movers of the game.</summary>
sealed class Tweens
{
    readonly List<TweenRun> runs = [];
    readonly List<IMover?> movers = [];

    public void Add(TweenRun run) => runs.Add(run);

    /// <summary>Leaves a tween to the sequence that takes it.</summary>
    public void Give(TweenRun run) => runs.RemoveAt(runs.LastIndexOf(run));

    public void Add(IMover mover) => movers.Add(mover);

    public void Remove(IMover mover)
    {
        int place = movers.IndexOf(mover);
        if (place >= 0)
            movers[place] = null;
    }

    /// <summary>Moves everything to the present time. What starts meanwhile is first moved in the next frame.</summary>
    public void Advance(float seconds)
    {
        double now = Clock.Now;
        int count = runs.Count;
        for (int i = 0; i < count && i < runs.Count; i++)
            runs[i].MoveTo(now - runs[i].begin);
        DropFinished();
        count = movers.Count;
        for (int i = 0; i < count; i++)
        {
            if (movers[i] is { } mover)
                Advance(mover, seconds);
        }
        movers.RemoveAll(static mover => mover is null);
    }

    /// <summary>Ends all tweens of a target that run now, not those that their hooks start.</summary>
    public void End(object target, bool complete)
    {
        int count = runs.Count;
        for (int i = 0; i < count && i < runs.Count; i++)
        {
            var run = runs[i];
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
        for (int i = 0; i < runs.Count; i++)
        {
            var run = runs[i];
            if (run.IsOver)
                run.Recycle();
            else
                runs[kept++] = run;
        }
        runs.RemoveRange(kept, runs.Count - kept);
    }
}
