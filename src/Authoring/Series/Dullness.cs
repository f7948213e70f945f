using Levels;

namespace Authoring;

/// <summary>
/// Measures what makes a solvable board boring to play, on the scale of <see cref="SegGenerator.ScoreResult"/>: 0 is lively,
/// 1 is a clear reason to look for another layout.
/// </summary>
public static class Dullness
{
    /// <param name="arrows">Listing every cell of their body.</param>
    public static float Rate(List<SegmentConfig> arrows, DepthAnalysisResult depth) =>
        FewWaysIn(arrows, depth) + Stubs(arrows) + EqualSticks(arrows) + Spirals(arrows) + NobodyInTheWay(depth) + NarrowEnd(depth);

    static float FewWaysIn(List<SegmentConfig> arrows, DepthAnalysisResult depth)
    {
        var free = arrows.FindAll(arrow => depth.SegmentInfos[arrow.Id].Depth == 0);
        int sides = free.Select(arrow => arrow.Direction).Distinct().Count();
        return 0.4f * Math.Max(0, 2 + arrows.Count * 0.06f - free.Count)
            + 0.2f * Math.Max(0, free.Count - 1 - arrows.Count * 0.4f)
            + 0.4f * Math.Max(0, Math.Min(4, 2 + arrows.Count / 12) - sides);
    }

    /// <summary>A few arrows of two cells are salt; more are sand.</summary>
    static float Stubs(List<SegmentConfig> arrows) =>
        6 * MathF.Max(0, (float)arrows.Count(arrow => arrow.points.Count == 2) / arrows.Count - 0.12f);

    /// <summary>Straight arrows that lie side by side over their whole length. Two are a pair, more are a fence.</summary>
    static float EqualSticks(List<SegmentConfig> arrows)
    {
        var sticks = new HashSet<(int Left, int Top, int Right, int Bottom)>();
        foreach (var arrow in arrows)
        {
            LevelMisc.ComputeBounds(arrow.points, out int left, out int top, out int right, out int bottom);
            if (left == right || top == bottom)
                sticks.Add((left, top, right, bottom));
        }

        var (pairs, fences) = (0, 0);
        foreach (var first in sticks.Where(stick => !HasBeside(stick, -1)))
        {
            int row = 1;
            while (HasBeside(first, row))
                row++;
            pairs += row - 1;
            fences += Math.Max(0, row - 2);
        }
        return 5f * pairs / arrows.Count + 0.5f * fences;

        bool HasBeside((int Left, int Top, int Right, int Bottom) stick, int distance) => sticks.Contains(stick.Left == stick.Right
            ? (stick.Left + distance, stick.Top, stick.Right + distance, stick.Bottom)
            : (stick.Left, stick.Top + distance, stick.Right, stick.Bottom + distance));
    }

    /// <summary>Arrows that keep turning the same way.</summary>
    static float Spirals(List<SegmentConfig> arrows) => 0.4f * arrows.Sum(arrow => Math.Max(0, LongestTurn(arrow.points) - 3));

    static int LongestTurn(List<GridPoint> cells)
    {
        var (longest, run, hand) = (0, 0, 0);
        for (int i = 2; i < cells.Count; i++)
        {
            var (before, after) = (cells[i - 1] - cells[i - 2], cells[i] - cells[i - 1]);
            int turn = Math.Sign(before.x * after.y - before.y * after.x);
            if (turn == 0)
                continue;
            run = turn == hand ? run + 1 : 1;
            hand = turn;
            longest = Math.Max(longest, run);
        }
        return longest;
    }

    /// <summary>A few long arrows should hold others back: they give the player something to work towards.</summary>
    static float NobodyInTheWay(DepthAnalysisResult depth)
    {
        double usual = depth.SegmentInfos.Values.Average(info => info.Length);
        int leaders = depth.SegmentInfos.Values.Count(info => info.BlockOthers.Count >= 3 && info.Length > 1.5 * usual);
        return 0.5f * Math.Max(0, depth.SegmentInfos.Count / 15f - leaders);
    }

    /// <summary>Once two thirds have left, more than half of the rest should be free at any time.</summary>
    static float NarrowEnd(DepthAnalysisResult depth)
    {
        var waiting = depth.SegmentInfos.ToDictionary(pair => pair.Key, pair => pair.Value.BlockedBy.Count);
        var free = new Queue<int>(waiting.Where(pair => pair.Value == 0).Select(pair => pair.Key));
        var (left, moves, openness) = (waiting.Count, 0, 0f);
        while (free.TryDequeue(out int arrow))
        {
            if (left * 3 <= waiting.Count)
            {
                moves++;
                openness += (free.Count + 1f) / left;
            }
            left--;
            foreach (int other in depth.SegmentInfos[arrow].BlockOthers)
            {
                if (--waiting[other] == 0)
                    free.Enqueue(other);
            }
        }
        return moves == 0 ? 0 : 3 * MathF.Max(0, 0.55f - openness / moves);
    }
}
