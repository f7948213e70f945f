using Engine;

namespace TQ;

/// <summary>Base of classes with one object a game, made on first access from any thread.</summary>
public abstract class Singleton<T> where T : Singleton<T>, new()
{
    static readonly Lock _synclock = new();
    static readonly Static<T> _instance = new();

    public static T Instance
    {
        get
        {
            if (_instance.Value is { } present)
                return present;
            lock (_synclock)
                return _instance.GetOrMake(static () => new T());
        }
    }

    /// <summary>For the deriving class to use; nothing calls it by itself.</summary>
    public virtual void Initialize() { }

    /// <inheritdoc cref="Initialize"/>
    public virtual void Dispose() { }
}
