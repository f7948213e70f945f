namespace Engine;

/// <summary>Knows every object that a static front stands for, so that a game that ends can clear them all.</summary>
public static class Statics
{
    static readonly List<Action> clearers = [];

    /// <summary>Runs <paramref name="clear"/> once, when the game ends; the latest registered runs first.</summary>
    public static void Register(Action clear)
    {
        lock (clearers)
            clearers.Add(clear);
    }

    /// <summary>Ends the life of all registered objects. A failing clear is logged and does not keep the others.</summary>
    public static void ClearAll()
    {
        while (true)
        {
            Action clear;
            lock (clearers)
            {
                if (clearers.Count == 0)
                    return;
                clear = clearers[^1];
                clearers.RemoveAt(clearers.Count - 1);
            }
            Isolated.Raise(clear);
        }
    }
}

/// <summary>The place behind a static front. It empties itself when the game ends; disposable values are disposed.</summary>
public sealed class Static<T> where T : class
{
    T? value;

    /// <summary>The present object, or null before the first and after the last game.</summary>
    public T? Value
    {
        get => value;
        set
        {
            if (this.value is null && value is not null)
                Statics.Register(Clear);
            this.value = value;
        }
    }

    /// <summary>The present object, made on first need.</summary>
    public T GetOrMake(Func<T> make) => value ?? (Value = make());

    void Clear()
    {
        var last = value;
        value = null;
        (last as IDisposable)?.Dispose();
    }
}
