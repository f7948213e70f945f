namespace Levels;

/// <summary>Picks line colours that look well together. Indices here are 0-based; a level file holds them plus 1.</summary>
public static class LevelPalette
{
    const int PrimaryCount = 3;

    /// <summary>The first three are the primary colours.</summary>
    static readonly int[] _order = [0, 4, 6, 1, 2, 3, 5, 7];

    /// <param name="usedColorNum">1 to 4 for so many colours, each with a rule of its own; any other value gives five different ones.</param>
    public static List<int> GetRandomColorIndexes(int usedColorNum, Random random)
    {
        List<int> left = [.. _order];
        return usedColorNum switch
        {
            1 => [random.GetItems([1, 2, 4, 5, 6, 7], 1)[0]],
            2 => [Take(0, PrimaryCount), Take(PrimaryCount - 1, left.Count)],
            3 => PrimaryWithNeighbours(),
            4 => [Take(PrimaryCount, left.Count), Take(PrimaryCount, left.Count), Take(0, PrimaryCount), Take(0, left.Count)],
            _ => [Take(0, PrimaryCount), Take(0, left.Count), Take(0, left.Count), Take(0, left.Count), Take(0, left.Count)],
        };

        int Take(int from, int to)
        {
            int at = random.Next(from, to);
            int index = left[at];
            left.RemoveAt(at);
            return index;
        }

        List<int> PrimaryWithNeighbours()
        {
            int primary = Take(0, PrimaryCount);
            int[] others = [2, 3, left[0] + 1, left[1] + 1];
            return [primary, primary + 1, others[random.Next(others.Length)]];
        }
    }

    /// <summary>Gives every arrow of the level one of five random colours.</summary>
    public static void RegenerateAllColors(LevelConfig level, Random random) => RegenerateColors(level.initialSegments, null, random);

    /// <param name="allowed">0-based; none means five random colours.</param>
    public static void RegenerateColors(IEnumerable<SegmentConfig> segments, IReadOnlyList<int>? allowed, Random random)
    {
        if (allowed is not { Count: > 0 })
            allowed = GetRandomColorIndexes(0, random);
        foreach (var segment in segments)
            segment.colorDisplayIndex = allowed[random.Next(allowed.Count)] + 1;
    }
}
