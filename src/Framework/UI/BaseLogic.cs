using Pelko;

namespace TQ;

/// <summary>Behaviour with a controller that learns when the player sees it.</summary>
public abstract class PelkoLogic
{
    public LifecycleController? Controller { get; private set; }

    /// <summary>Makes the controller, then initialises.</summary>
    public void Setup()
    {
        SetupController();
        Initialize();
    }

    public void SetupController() => Controller = BuildController();

    public void CleanUp() { }

    protected internal abstract void Initialize();

    protected virtual LifecycleController BuildController() => new();
}

/// <summary>
/// What a view does, apart from its widgets. Made when the view opens; the hooks come from the view in the order in which
/// they stand here.
/// </summary>
public abstract class BaseLogic : PelkoLogic
{
    /// <summary>Before the view's first frame, ahead of its events.</summary>
    protected internal abstract void OnBeforeStart();

    /// <summary>Before the view's first frame, once everything is in place.</summary>
    protected internal abstract void OnEnter();

    protected internal virtual void OnOpenAnim() { }

    protected internal virtual void OnCloseAnim() { }

    /// <summary>The view was opened again, or uncovered by a view that closed.</summary>
    protected internal abstract void OnRefresh();

    /// <summary>Each time the view is shown again.</summary>
    protected internal virtual void OnEnable() { }

    /// <summary>Each time the view is hidden, and at its end.</summary>
    protected internal virtual void OnDisable() { }

    protected internal virtual void Update() { }

    /// <summary>The back key was pressed while the view was on top. Nothing closes by itself.</summary>
    protected internal virtual void OnDeviceBack() { }

    protected internal abstract void OnExit();

    /// <summary>Drops the event handlers that were added with this logic as their owner.</summary>
    protected internal virtual void OnDestroy() => App.Event.RemoveEventTarget(this);
}

/// <summary>The logic of a view that needs none.</summary>
public class LifecycleLogic : BaseLogic
{
    protected internal override void Initialize() { }

    protected internal override void OnBeforeStart() { }

    protected internal override void OnEnter() { }

    protected internal override void OnRefresh() { }

    protected internal override void OnExit() { }
}
