using Levels;

namespace Authoring;

public sealed partial class LevelAnalyzer
{
    /// <summary>By arrow id, in the order they were added.</summary>
    readonly OrderedDictionary<int, SegInfo> _segInfos = [];

    readonly HashSet<int> _removedSegIds = [];

    /// <summary>One arrow's place in the blocking graph.</summary>
    public sealed class SegInfo(int id, int length)
    {
        public int Id = id;
        public int Length = length;

        /// <summary>Arrows on its way out. After the removal pass, only those that never left.</summary>
        public HashSet<int> BlockedBy = [];

        /// <summary>Arrows on whose way out it lies.</summary>
        public HashSet<int> BlockOthers = [];

        /// <summary>Every arrow that must leave before it.</summary>
        public HashSet<int> TotalBlockedBy = [];

        public int Depth => TotalBlockedBy.Count;
    }

    /// <summary>Finds every arrow between an arrow's head and the edge of the board, itself included.</summary>
    public SegInfo GetSegmentInfo(SegmentConfig segment)
    {
        var info = new SegInfo(segment.Id, segment.GetTotalLength());
        if (segment.points.Count == 0)
            return info;

        var step = LevelMisc.GetDirectionPoint(segment.Direction);
        for (var next = segment.points[0] + step; IsInsideBoard(next); next += step)
        {
            info.BlockedBy.UnionWith(GetSegAtPoint(next) ?? []);
            if (step.x != 0 && step.y != 0)
                info.BlockedBy.UnionWith(GetSegAtSemiPoint(LevelMisc.GetCrossedSemiPoint(next - step, step)) ?? []);
        }
        return info;
    }

    /// <summary>Takes off every arrow that can leave, and collects on the way what had to leave before it.</summary>
    public void CollectAllSegInfoAndRemove()
    {
        foreach (var info in _segInfos.Values)
        {
            foreach (int blocker in info.BlockedBy)
                _segInfos.GetValueOrDefault(blocker)?.BlockOthers.Add(info.Id);
        }

        var free = new Queue<SegInfo>(_segInfos.Values.Where(info => info.BlockedBy.Count == 0));
        while (free.TryDequeue(out var info))
        {
            _removedSegIds.Add(info.Id);
            foreach (var other in info.BlockOthers.Select(id => _segInfos[id]))
            {
                other.TotalBlockedBy.Add(info.Id);
                other.TotalBlockedBy.UnionWith(info.TotalBlockedBy);
                if (other.BlockedBy.Remove(info.Id) && other.BlockedBy.Count == 0)
                    free.Enqueue(other);
            }
        }
    }
}
