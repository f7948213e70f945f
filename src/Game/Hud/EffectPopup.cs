namespace QXGame;

/// <summary>A short effect that plays each time the view is opened, but not when a view above it goes away.</summary>
public abstract class EffectPopup : PlayView
{
    protected override bool TakesBack => false;

    protected override bool CoversOthers => false;

    protected sealed override void OnEnter()
    {
        base.OnEnter();
        PlayOnce();
    }

    protected sealed override void OnRefresh()
    {
        base.OnRefresh();
        PlayOnce();
    }

    /// <summary>Shows the effect from its begin, with the arguments that the view was opened with last.</summary>
    protected abstract void Play();

    void PlayOnce()
    {
        if (TakeOpening())
            Play();
    }
}
