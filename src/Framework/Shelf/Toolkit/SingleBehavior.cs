using Engine;

namespace TQ;

/// <summary>A scene singleton that hears when it begins and, once, when it ends.</summary>
public abstract class SingleBehavior<T> : SceneSingleton<T> where T : SingleBehavior<T>, new()
{
    bool _serves;

    /// <summary>The one there is, found or made; null while the game ends.</summary>
    public static new T? Instance => Stage.IsEnding ? null : FindOrMake($"[{typeof(T).Name}]");

    /// <summary>It has become the one.</summary>
    protected virtual void OnInit() { }

    /// <summary>It is the one no more: destroyed, or the game ends.</summary>
    protected override void OnQuit() { }

    protected sealed override void OnWake()
    {
        base.OnWake();
        _serves = this.IsAlive();
        if (_serves)
            OnInit();
    }

    protected sealed override void OnDestroy()
    {
        // A game that ends has told it already.
        if (_serves && !Stage.IsEnding)
            OnQuit();
    }
}
