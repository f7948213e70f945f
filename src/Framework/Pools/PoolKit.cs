using Engine;

namespace TQ;

/// <summary>Pools of plain objects by class, and of nodes by the pool's name.</summary>
public sealed class PoolKit
{
    readonly ClassObjectPool _classObjectPool = new(50);
    readonly Dictionary<string, SceneObjectPool> _name2SceneObjectPool = [];

    /// <inheritdoc cref="ClassObjectPool.Spawn"/>
    public T SpawnClassObject<T>() where T : class, new() => _classObjectPool.Spawn<T>();

    /// <inheritdoc cref="ClassObjectPool.Recycle"/>
    public bool RecycleClassObject(object? used) => _classObjectPool.Recycle(used);

    /// <inheritdoc cref="ClassObjectPool.SetCapacity"/>
    public void SetCapacityClass<T>(int capacity) where T : class => _classObjectPool.SetCapacity<T>(capacity);

    public void DestroyClassObjectPool<T>() where T : class => _classObjectPool.DestroyClassObjectPool<T>();

    public void DestroyAllClassObjectPool() => _classObjectPool.Destroy();

    /// <inheritdoc cref="ClassObjectPool.OnSpawn"/>
    public void OnSpawnClassObject(Action<object>? callback) => _classObjectPool.OnSpawn(callback);

    /// <inheritdoc cref="ClassObjectPool.OnRecycle"/>
    public void OnRecycleClassObject(Action<object>? callback) => _classObjectPool.OnRecycle(callback);

    /// <returns>Null, with an error in the log, when the name is taken or something is missing.</returns>
    public SceneObjectPool? CreateSceneObjectPool(string poolName, Template? prefab, int capacity = 10, bool isPreLoad = false)
    {
        if (!string.IsNullOrEmpty(poolName) && _name2SceneObjectPool.ContainsKey(poolName))
        {
            LogKit.E($"已存在对象池: {poolName}");
            return null;
        }
        var pool = SceneObjectPool.CreatePool(poolName, prefab, capacity, isPreLoad);
        if (pool is not null)
            _name2SceneObjectPool.Add(poolName, pool);
        return pool;
    }

    public void DestroySceneObjectPool(string poolName)
    {
        if (_name2SceneObjectPool.Remove(poolName, out var pool))
            pool.Destroy();
    }

    /// <returns>Null, with an error in the log, when there is no such pool.</returns>
    public Node? SpawnSceneObject(string poolName, Node? parent = null, bool worldPositionStays = true) =>
        Find(poolName)?.Spawn(parent, worldPositionStays);

    /// <summary>Gives a node back; without such a pool it is destroyed.</summary>
    /// <returns>Whether it is kept.</returns>
    public bool RecycleSceneObject(string poolName, Node used)
    {
        if (Find(poolName) is { } pool)
            return pool.Recycle(used);
        used.Destroy();
        return false;
    }

    public void RecycleAllSceneObject(string poolName) => Find(poolName)?.RecycleAll();

    /// <inheritdoc cref="SceneObjectPool.OnSpawn"/>
    public void OnSpawnSceneObject(string poolName, Action<Node>? callback) => Find(poolName)?.OnSpawn(callback);

    /// <inheritdoc cref="SceneObjectPool.OnRecycle"/>
    public void OnRecycleSceneObject(string poolName, Action<Node>? callback) => Find(poolName)?.OnRecycle(callback);

    public void Destroy()
    {
        _classObjectPool.Destroy();
        foreach (var pool in _name2SceneObjectPool.Values)
            pool.Destroy();
        _name2SceneObjectPool.Clear();
    }

    SceneObjectPool? Find(string poolName)
    {
        if (_name2SceneObjectPool.TryGetValue(poolName, out var pool))
            return pool;
        LogKit.E($"不存在对象池: {poolName}");
        return null;
    }
}
