using Engine;

namespace TQ;

/// <summary>
/// Lies beside a view and moves its content in whenever it is shown, and out before it is closed: a short bounce, and a shrink.
/// Others derive from it; they must call the given callback exactly once, when they are done.
/// </summary>
public class UIAnimationBase : Component
{
    UIBase? _base;

    /// <summary>Runs after every finished entry.</summary>
    public Action? OnOpenAnimComplete { get; set; }

    /// <summary>Runs after every finished exit.</summary>
    public Action? OnCloseAnimComplete { get; set; }

    /// <summary>What is moved: the view's content.</summary>
    public Node Root => Get<UIBase>()?.Root ?? Node;

    public virtual void PlayEnterAnimation(Action? callback)
    {
        Tween.KillAll(Root, complete: true);
        Root.LocalScale = System.Numerics.Vector2.One;
        new Sequence(Root)
            .Append(Root.ScaleTo(1.01f, 0.06f))
            .Append(Root.ScaleTo(0.98f, 0.08f))
            .Append(Root.ScaleTo(1, 0.04f))
            .OnComplete(() => End(callback, OnOpenAnimComplete));
    }

    public virtual void PlayExitAnimation(Action? callback)
    {
        Tween.KillAll(Root, complete: true);
        Root.ScaleTo(0.8f, 0.2f).Ease(Ease.InBack).OnComplete(() => End(callback, OnCloseAnimComplete));
    }

    protected override void OnStart()
    {
        _base = Get<UIBase>();
        if (_base is not null)
            PlayEnterAnimation(null);
    }

    protected override void OnEnable()
    {
        if (_base is not null)
            PlayEnterAnimation(null);
    }

    protected static void End(Action? callback, Action? complete)
    {
        callback?.Invoke();
        complete?.Invoke();
    }
}
