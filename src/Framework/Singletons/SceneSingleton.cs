using Engine;

namespace TQ;

/// <summary>A component whose node stays when the scene that brought it goes.</summary>
interface IOutlivesScenes
{
    /// <summary>From its waking on.</summary>
    bool Outlives { get; }
}

/// <summary>
/// Base of components of which there is one, whatever scenes are loaded: found or made on access. A second one that wakes destroys its own node.
/// </summary>
public abstract class SceneSingleton<T> : Component, IOutlivesScenes where T : SceneSingleton<T>, new()
{
    static readonly Static<T> _instance = new();

    public static T Instance => FindOrMake(typeof(T).Name);

    /// <summary>Whether there is one already; unlike <see cref="Instance"/> it makes none.</summary>
    public static bool Exists => _instance.Value.IsAlive() || (Stage.Exists && Scene.FindComponent<T>() is not null);

    bool IOutlivesScenes.Outlives => _instance.Value == this;

    protected override void OnWake()
    {
        if (_instance.Value.IsAlive() && _instance.Value != this)
            Node.DestroyNow();
        else
            _instance.Value = (T)this;
    }

    /// <param name="name">Of the node that is made when there is none.</param>
    private protected static T FindOrMake(string name)
    {
        if (_instance.Value.IsAlive())
            return _instance.Value;
        return _instance.Value = Scene.FindComponent<T>() ?? new Node(name).Add<T>();
    }
}
