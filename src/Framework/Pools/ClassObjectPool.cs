namespace TQ;

/// <summary>Keeps objects that are not needed now, by their class, so that they can be used again. Any thread may call.</summary>
public sealed class ClassObjectPool(int defaultCapacity = 50)
{
    readonly Dictionary<Type, int> _type2Capacity = [];
    readonly Dictionary<Type, HashSet<object>> _classObjectPoolDic = [];
    Action<object>? _onSpawn, _onRecycle;

    /// <summary>An object that was recycled, or a new one.</summary>
    public T Spawn<T>() where T : class, new()
    {
        lock (_classObjectPoolDic)
        {
            if (!_classObjectPoolDic.TryGetValue(typeof(T), out var idle))
                _classObjectPoolDic[typeof(T)] = idle = new HashSet<object>(ReferenceEqualityComparer.Instance);
            var spawned = (T?)idle.FirstOrDefault() ?? new T();
            idle.Remove(spawned);
            _onSpawn?.Invoke(spawned);
            return spawned;
        }
    }

    /// <returns>False when the object is not kept: its class was never spawned, the pool is full, or it lies there already.</returns>
    public bool Recycle(object? used)
    {
        if (used is null)
        {
            LogKit.E("回收的对象为空");
            return false;
        }
        lock (_classObjectPoolDic)
        {
            if (!_classObjectPoolDic.TryGetValue(used.GetType(), out var idle)
                || idle.Count >= _type2Capacity.GetValueOrDefault(used.GetType(), defaultCapacity) || idle.Contains(used))
                return false;
            _onRecycle?.Invoke(used);
            return idle.Add(used);
        }
    }

    /// <summary>Limits how many objects of a class are kept from now on.</summary>
    public void SetCapacity<T>(int count) where T : class
    {
        lock (_classObjectPoolDic)
            _type2Capacity[typeof(T)] = count;
    }

    public void DestroyClassObjectPool<T>() where T : class
    {
        lock (_classObjectPoolDic)
            _classObjectPoolDic.Remove(typeof(T));
    }

    public void Destroy()
    {
        lock (_classObjectPoolDic)
        {
            _classObjectPoolDic.Clear();
            _type2Capacity.Clear();
        }
    }

    /// <summary>Runs on every object that is handed out; replaces the former callback.</summary>
    public void OnSpawn(Action<object>? callback) => _onSpawn = callback;

    /// <summary>Runs on every object that is kept; replaces the former callback.</summary>
    public void OnRecycle(Action<object>? callback) => _onRecycle = callback;
}
