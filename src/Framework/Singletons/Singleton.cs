using Engine;

namespace TQ;

/// <summary>Base of classes with one object a game, made on first access from any thread.</summary>
public abstract class Singleton<T> where T : Singleton<T>, new()
{
    static readonly Static<T> _instance = new();

    public static T Instance => _instance.GetOrMake(static () => new T());

    /// <summary>For the deriving class to use; nothing calls it by itself.</summary>
    public virtual void Initialize() { }

    /// <inheritdoc cref="Initialize"/>
    public virtual void Dispose() { }
}
