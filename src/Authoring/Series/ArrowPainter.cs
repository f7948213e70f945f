using Levels;

namespace Authoring;

/// <summary>Chooses line colours so that no arrow touches one of its own colour, and colours that are easily mixed up keep apart.</summary>
public static class ArrowPainter
{
    // So far apart that no number of lesser faults outweighs a greater one.
    const int SameColor = 1_000_000;
    const int EasilyMixedUp = 1000;
    const int SameAcrossCorner = 1;

    /// <summary>Attempts with a level's own palette, before it gets the first one.</summary>
    const int Attempts = 200;

    // A level keeps to one of these. In the first one any two colours may touch.
    static readonly int[][] _palettes =
        [[1, 2, 6, 7, 8], [2, 3, 5, 7, 4], [1, 2, 3, 7, 6], [2, 5, 6, 7, 3], [1, 2, 3, 7, 8], [3, 2, 5, 4, 6], [1, 2, 5, 6, 7]];

    static readonly HashSet<(int, int)> _mixedUp = [(1, 4), (1, 5), (3, 6), (3, 8), (4, 6), (4, 7), (4, 8), (5, 8)];

    /// <summary>The same seed gives the same colours.</summary>
    public static void Paint(LevelConfig level, int seed)
    {
        var random = new SeededRandom(seed);
        var arrows = level.initialSegments;
        var neighbors = FindNeighbors(arrows);
        int[] palette = _palettes[random.Next(_palettes.Length)];

        var best = (Cost: int.MaxValue, Colors: Array.Empty<int>());
        for (int attempt = 0; attempt < 2 * Attempts && best.Cost >= EasilyMixedUp; attempt++)
        {
            int[] colors = new int[arrows.Count];
            int cost = Settle(colors, neighbors, attempt < Attempts ? palette : _palettes[0], random);
            if (cost < best.Cost)
                best = (cost, colors);
        }
        for (int i = 0; i < arrows.Count; i++)
            arrows[i].colorDisplayIndex = best.Colors[i];
    }

    /// <summary>Whether arrows touch along a side although they have one colour, or two that are easily mixed up.</summary>
    public static bool HasClash(LevelConfig level)
    {
        int[] colors = level.initialSegments.Select(arrow => arrow.colorDisplayIndex).ToArray();
        var neighbors = FindNeighbors(level.initialSegments);
        return neighbors.Where((around, arrow) => Cost(colors[arrow], around, colors) >= EasilyMixedUp).Any();
    }

    /// <summary>Gives every arrow in turn the colour that suits its neighbours best, until nothing changes.</summary>
    static int Settle(int[] colors, Dictionary<int, bool>[] neighbors, int[] palette, SeededRandom random)
    {
        int[] order = Enumerable.Range(0, colors.Length).ToArray();
        random.Shuffle(order);
        int[] used = new int[palette.Max() + 1];
        bool changed = true;
        for (int pass = 0; changed && pass < 60; pass++)
        {
            changed = false;
            foreach (int arrow in order)
            {
                used[colors[arrow]]--;
                int color = palette.MinBy(color => (Cost(color, neighbors[arrow], colors), used[color]));
                used[color]++;
                changed |= color != colors[arrow];
                colors[arrow] = color;
            }
        }
        return order.Sum(arrow => Cost(colors[arrow], neighbors[arrow], colors));
    }

    static int Cost(int color, Dictionary<int, bool> neighbors, int[] colors)
    {
        int cost = 0;
        foreach (var (other, touches) in neighbors)
        {
            if (colors[other] == color)
                cost += touches ? SameColor : SameAcrossCorner;
            else if (touches && _mixedUp.Contains((Math.Min(color, colors[other]), Math.Max(color, colors[other]))))
                cost += EasilyMixedUp;
        }
        return cost;
    }

    /// <summary>For each arrow its neighbours, and whether they share a side of a cell or only a corner.</summary>
    static Dictionary<int, bool>[] FindNeighbors(List<SegmentConfig> arrows)
    {
        var owners = new Dictionary<GridPoint, int>();
        for (int i = 0; i < arrows.Count; i++)
        {
            foreach (var cell in arrows[i].GetOccupyGridPoints())
                owners[cell] = i;
        }

        var neighbors = arrows.Select(_ => new Dictionary<int, bool>()).ToArray();
        foreach (var (cell, owner) in owners)
        {
            for (var direction = ArrowDirection.Up; direction <= ArrowDirection.UpLeft; direction++)
            {
                if (owners.TryGetValue(LevelMisc.GetNeighbor(cell, direction), out int other) && other != owner)
                    neighbors[owner][other] = neighbors[owner].GetValueOrDefault(other) || direction <= ArrowDirection.Left;
            }
        }
        return neighbors;
    }
}
