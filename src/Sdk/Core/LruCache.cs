using System.Diagnostics.CodeAnalysis;

namespace Pelko;

/// <summary>Keeps the entries used last, up to a fixed number. Safe for several threads.</summary>
public sealed class LruCache<K, V> where K : notnull
{
    readonly int _capacity;
    readonly Action<K, V>? _onRemove;
    readonly LinkedList<KeyValuePair<K, V>> _byUse = new();
    readonly Dictionary<K, LinkedListNode<KeyValuePair<K, V>>> _nodes = [];
    readonly Lock _lock = new();

    /// <param name="onRemove">Hears of each entry that is evicted or cleared.</param>
    public LruCache(int capacity, Action<K, V>? onRemove = null)
    {
        if (capacity <= 0)
            throw new ArgumentException("Capacity must be greater than 0", nameof(capacity));
        _capacity = capacity;
        _onRemove = onRemove;
    }

    public int Count
    {
        get
        {
            lock (_lock)
                return _nodes.Count;
        }
    }

    public void Set(K key, V value)
    {
        lock (_lock)
        {
            if (_nodes.TryGetValue(key, out var old))
                _byUse.Remove(old);
            _nodes[key] = _byUse.AddLast(new KeyValuePair<K, V>(key, value));
            if (_nodes.Count > _capacity)
                Evict(_byUse.First!);
        }
    }

    /// <summary>A hit counts as use.</summary>
    public bool TryGet(K key, [MaybeNullWhen(false)] out V value)
    {
        lock (_lock)
        {
            value = default;
            if (!_nodes.TryGetValue(key, out var node))
                return false;
            _byUse.Remove(node);
            _byUse.AddLast(node);
            value = node.Value.Value;
            return true;
        }
    }

    public bool Remove(K key)
    {
        lock (_lock)
        {
            if (!_nodes.Remove(key, out var node))
                return false;
            _byUse.Remove(node);
            return true;
        }
    }

    public void Clear()
    {
        lock (_lock)
        {
            while (_byUse.First is { } node)
                Evict(node);
        }
    }

    /// <summary>All entries, the one not used for longest first.</summary>
    public IReadOnlyList<KeyValuePair<K, V>> Snapshot()
    {
        lock (_lock)
            return _byUse.ToList();
    }

    void Evict(LinkedListNode<KeyValuePair<K, V>> node)
    {
        _byUse.Remove(node);
        _nodes.Remove(node.Value.Key);
        _onRemove?.Invoke(node.Value.Key, node.Value.Value);
    }
}
