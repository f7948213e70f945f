namespace Authoring;

/// <summary>A small generator of random numbers whose sequence is the same on every machine and runtime.</summary>
public sealed class SeededRandom(int seed)
{
    ulong _state = unchecked((ulong)seed * 0x9E3779B97F4A7C15 + 0x1234567);

    /// <summary>Uniform from 0 to <paramref name="bound"/> - 1. The bound must be positive.</summary>
    public int Next(int bound)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(bound);
        return (int)(((ulong)NextBits() * (ulong)bound) >> 32);
    }

    /// <summary>Brings the items into random order.</summary>
    public void Shuffle<T>(IList<T> items)
    {
        for (int i = items.Count - 1; i > 0; i--)
        {
            int j = Next(i + 1);
            (items[i], items[j]) = (items[j], items[i]);
        }
    }

    uint NextBits()
    {
        unchecked
        {
            _state += 0x9E3779B97F4A7C15;
            ulong mixed = _state;
            mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9;
            mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
            return (uint)((mixed ^ (mixed >> 31)) >> 32);
        }
    }
}
