using System.Numerics;
using Engine;

namespace TQ;

/// <summary>Keeps copies of one template, out of sight, so that they can be used again. Main thread only.</summary>
public sealed class SceneObjectPool
{
    readonly Template _prefab;
    readonly int _capacity;
    readonly Node _root;
    readonly HashSet<Node> _cacheDic = [], _activeObj = [];
    Action<Node>? _onSpawn, _onRecycle;
    int _mostActive = 64;

    SceneObjectPool(string poolName, Template prefab, int capacity)
    {
        _prefab = prefab;
        _capacity = capacity;
        _root = new Node($"{poolName} [Pool]") { Active = false };
    }

    /// <returns>Null, with an error in the log, without a name or template.</returns>
    public static SceneObjectPool? CreatePool(string poolName, Template? prefab, int capacity = 10, bool isPreLoad = false)
    {
        if (string.IsNullOrEmpty(poolName) || prefab is null)
        {
            LogKit.E("poolName is null");
            return null;
        }
        var pool = new SceneObjectPool(poolName, prefab, capacity);
        if (isPreLoad)
            pool.PreLoad();
        return pool;
    }

    /// <summary>How many copies wait for their next use.</summary>
    public int Count => _cacheDic.Count;

    /// <summary>An active copy of size 1 that was recycled, or a new one.</summary>
    public Node Spawn(Node? parent = null, bool worldPositionStays = true)
    {
        var spawned = TakeIdle() ?? _prefab.Instantiate();
        spawned.SetParent(parent, worldPositionStays);
        // Nobody tells of a node that goes with its parent.
        if (_activeObj.Count >= _mostActive)
        {
            _activeObj.RemoveWhere(static node => !node.IsAlive());
            _mostActive = Math.Max(64, 2 * _activeObj.Count);
        }
        _activeObj.Add(spawned);
        spawned.Active = true;
        spawned.LocalScale = Vector2.One;
        _onSpawn?.Invoke(spawned);
        return spawned;
    }

    /// <returns>False when the node is not kept; in a full pool it is destroyed.</returns>
    public bool Recycle(Node? used)
    {
        if (!used.IsAlive())
            return false;
        _activeObj.Remove(used);
        if (_cacheDic.Contains(used))
            return false;
        if (_cacheDic.Count >= _capacity)
        {
            used.Destroy();
            return false;
        }
        _onRecycle?.Invoke(used);
        _cacheDic.Add(used);
        used.SetParent(_root, keepWorld: true);
        return true;
    }

    /// <summary>Makes copies ahead, some in each frame.</summary>
    public async Task WarmupAsync(int count, int perFrame)
    {
        for (int i = 1; i <= count; i++)
        {
            _cacheDic.Add(_prefab.Instantiate(_root));
            if (i % perFrame == 0)
                await Clock.NextFrame();
        }
    }

    public void RecycleAll()
    {
        foreach (var used in _activeObj.ToArray())
            Recycle(used);
        _activeObj.Clear();
    }

    /// <summary>Destroys what is kept; what is handed out stays with its users.</summary>
    public void Destroy()
    {
        _root.Destroy();
        _cacheDic.Clear();
        _activeObj.Clear();
        (_onSpawn, _onRecycle) = (null, null);
    }

    /// <summary>Runs on every node that is handed out; replaces the former callback.</summary>
    public void OnSpawn(Action<Node>? callback) => _onSpawn = callback;

    /// <summary>Runs on every node that is kept; replaces the former callback.</summary>
    public void OnRecycle(Action<Node>? callback) => _onRecycle = callback;

    void PreLoad()
    {
        for (int i = 0; i < _capacity; i++)
            _cacheDic.Add(_prefab.Instantiate(_root));
    }

    Node? TakeIdle()
    {
        while (_cacheDic.FirstOrDefault() is { } idle)
        {
            _cacheDic.Remove(idle);
            if (idle.IsAlive())
                return idle;
        }
        return null;
    }
}
