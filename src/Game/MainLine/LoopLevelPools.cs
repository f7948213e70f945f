using Levels;

namespace QXGame;

/// <summary>Draws loop levels by difficulty. None comes twice before all of its difficulty were drawn.</summary>
public sealed class LoopLevelPools
{
    readonly OrderedDictionary<LevelDifficulty, List<string>> _pools = [];
    readonly Dictionary<LevelDifficulty, HashSet<string>> _used = [];
    readonly Dictionary<string, LevelDifficulty> _difficulties = [];
    readonly Random _random;

    /// <param name="levels">Addresses with their difficulty, in the order in which pools and levels count.</param>
    /// <param name="used">What <see cref="UsedLevels"/> gave earlier; addresses that are gone are dropped.</param>
    public LoopLevelPools(IEnumerable<(LevelDifficulty Difficulty, string Address)> levels, string used, Random random)
    {
        _random = random;
        foreach (var (difficulty, address) in levels)
        {
            if (!_difficulties.TryAdd(address, difficulty))
                continue;
            if (!_pools.TryGetValue(difficulty, out var pool))
                (_pools[difficulty], _used[difficulty]) = (pool = [], []);
            pool.Add(address);
        }
        foreach (string address in used.Split(',').Where(Holds))
            _used[_difficulties[address]].Add(address);
    }

    /// <summary>All drawn addresses joined by commas.</summary>
    public string UsedLevels => string.Join(',', _pools.Keys.SelectMany(difficulty => _used[difficulty]));

    public bool Holds(string address) => _difficulties.ContainsKey(address);

    /// <summary>Draws the level for one place of an endless row.</summary>
    /// <param name="cycle">The row's difficulties in turn. Those without a level are passed over; when all are, the usual ones take their place.</param>
    /// <returns><see cref="Level.DefaultLoopId"/> when there is no loop level at all.</returns>
    public string Draw(int place, IReadOnlyList<LevelDifficulty> cycle)
    {
        if (_pools.Count == 0)
            return Level.DefaultLoopId;
        var playable = cycle.Where(_pools.ContainsKey).ToList();
        if (playable.Count == 0)
            playable = [.. new MainGameConfig().looplevel_diff.Where(_pools.ContainsKey)];
        return Draw(playable[Math.Max(place, 0) % playable.Count]);
    }

    /// <summary>Never draws this level again in this launch.</summary>
    public void Remove(string address)
    {
        if (!_difficulties.Remove(address, out var difficulty))
            return;
        _used[difficulty].Remove(address);
        _pools[difficulty].Remove(address);
        if (_pools[difficulty].Count == 0)
            _pools.Remove(difficulty);
    }

    string Draw(LevelDifficulty difficulty)
    {
        var (pool, used) = (_pools[difficulty], _used[difficulty]);
        var unused = pool.FindAll(address => !used.Contains(address));
        if (unused.Count == 0)
        {
            used.Clear();
            unused = pool;
        }
        string drawn = unused[_random.Next(unused.Count)];
        used.Add(drawn);
        return drawn;
    }
}
