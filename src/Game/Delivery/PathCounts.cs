namespace QXGame;

/// <summary>Counts for what several may be at work at once.</summary>
sealed class PathCounts
{
    readonly Dictionary<string, int> _counts = [];

    /// <summary>How many paths somebody is at work at.</summary>
    public int Count => _counts.Count;

    public IEnumerable<string> Paths => _counts.Keys;

    public bool Has(string path) => _counts.ContainsKey(path);

    public void Add(string path) => _counts[path] = _counts.GetValueOrDefault(path) + 1;

    public void Remove(string path)
    {
        if (--_counts[path] == 0)
            _counts.Remove(path);
    }
}
