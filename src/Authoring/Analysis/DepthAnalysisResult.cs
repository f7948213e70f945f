namespace Authoring;

/// <summary>One arrow's place in the blocking order.</summary>
public sealed class SegmentDepthInfo(int segmentId)
{
    public int SegmentId = segmentId;

    /// <summary>In cells; a diagonal step counts two.</summary>
    public int Length;

    /// <summary>Arrows that lie on this one's way out.</summary>
    public HashSet<int> BlockedBy = [];

    /// <summary>Arrows on whose way out this one lies.</summary>
    public HashSet<int> BlockOthers = [];

    /// <summary>Every arrow that must leave first, directly or through others.</summary>
    public HashSet<int> TotalBlockedBy = [];

    public int Depth => TotalBlockedBy.Count;
}

/// <summary>How deep a set of arrows is interlocked. An arrow's depth is the number of arrows that must leave before it.</summary>
public sealed class DepthAnalysisResult
{
    public float AvgDepth;
    public float DepthStd;
    public int MaxDepth;

    /// <summary>The largest integer when no arrow at all can leave.</summary>
    public int MinDepth;

    public Dictionary<int, SegmentDepthInfo> SegmentInfos = [];

    /// <summary>Depth to the number of arrows that have it. Arrows that can never leave aren't counted.</summary>
    public Dictionary<int, int> DepthDistribution = [];

    public bool IsSolvable;
}
