using Levels;

namespace Authoring;

public enum GenerationStep
{
    None,
    Prepare,
    GenerateSkeleton,
    FillRemaining,
    Refine,
    MergeConsecutive,
    Validate,
    Complete,
}

/// <summary>A guiding arrow as it was when it was placed.</summary>
public sealed record SkeletonInfo(int SegmentId, List<GridPoint> Path, ArrowDirection Direction);

/// <summary>How a layout compares with its targets.</summary>
public sealed class ValidationResult
{
    public float ActualAvgDepth;
    public float ActualDepthStd;
    public int ActualMaxDepth;
    public int ActualSegmentCount;
    public float ActualAvgLength;

    /// <summary>Share of the board's cells that an arrow covers, 0 to 1.</summary>
    public float CoverageRate;

    /// <summary>Within the target's own size of it, so from 0 to twice the target.</summary>
    public bool AvgDepthOk;
    public bool DepthStdOk;
    public bool MaxDepthOk;

    public bool IsValid => AvgDepthOk && DepthStdOk && MaxDepthOk;
}

/// <summary>
/// Everything that one run of the generator knows. Its arrows list every cell of their body, head first.
/// A caller may run the steps one by one, look at the state between them, or place arrows of its own first.
/// </summary>
public sealed class SegGenContext
{
    /// <summary>The cells to fill, in the order that the random choices run over.</summary>
    public List<GridPoint> ValidatedPts { get; private set; } = [];

    public SegmentGenConfig Config { get; private set; } = new();

    /// <summary>The run's only source of chance.</summary>
    public SeededRandom Rnd { get; private set; } = new(1);

    // The box around all cells, inclusive.
    public int MinX, MinY, MaxX, MaxY;

    public GenerationStep CurrentStep;
    public readonly List<SegmentConfig> Segments = [];
    public readonly List<SkeletonInfo> Skeletons = [];
    public readonly HashSet<int> SkeletonIds = [];

    /// <summary>Arrows that no step may change; only a caller adds to it.</summary>
    public readonly HashSet<int> FixedSegIds = [];

    public readonly HashSet<GridPoint> ValidSet = [];
    public readonly HashSet<GridPoint> Occupied = [];
    public readonly Dictionary<GridPoint, int> Point2SegId = [];

    /// <summary>Cells on the border; filled only when the guiding arrows start there.</summary>
    public readonly List<GridPoint> EdgePoints = [];

    /// <summary>Runs of neighbouring cells that are to become arrows.</summary>
    public readonly List<List<GridPoint>> PlannedPaths = [];

    /// <summary>The first planned path that hasn't been tried as a guiding arrow.</summary>
    public int PlannedPathIndex;

    public float AvgLength;

    /// <summary>Arrows still wanted, for a caller to look at.</summary>
    public int RemainingQuota;

    public ValidationResult? LastValidation;

    /// <summary>Receives a line after each step.</summary>
    public Action<string>? Log;

    /// <param name="seed">The same one gives the same layout; 0 takes one from the clock.</param>
    public void Init(List<GridPoint> validatedPts, SegmentGenConfig config, int seed)
    {
        ValidatedPts = validatedPts;
        Config = config;
        Rnd = new SeededRandom(seed != 0 ? seed : Environment.TickCount);
        LevelMisc.ComputeBounds(validatedPts, out MinX, out MinY, out MaxX, out MaxY);
        ResetToStep(GenerationStep.None);
    }

    /// <summary>Forgets the layout, the cells to fill included.</summary>
    public void Clear()
    {
        Segments.Clear();
        Skeletons.Clear();
        SkeletonIds.Clear();
        FixedSegIds.Clear();
        ValidSet.Clear();
        Occupied.Clear();
        Point2SegId.Clear();
        EdgePoints.Clear();
        PlannedPaths.Clear();
        PlannedPathIndex = 0;
        RemainingQuota = 0;
        AvgLength = 0;
        LastValidation = null;
        CurrentStep = GenerationStep.None;
    }

    /// <summary>Back to the start when that is <see cref="GenerationStep.Prepare"/> or earlier. Later steps keep all arrows and only move the marker.</summary>
    public void ResetToStep(GenerationStep step)
    {
        if (step <= GenerationStep.Prepare)
        {
            Clear();
            ValidSet.UnionWith(ValidatedPts);
        }
        CurrentStep = step;
    }

    public bool IsInsideBoard(GridPoint pt) => pt.x >= MinX && pt.x <= MaxX && pt.y >= MinY && pt.y <= MaxY;

    public bool IsAvailable(GridPoint pt) => ValidSet.Contains(pt) && !Occupied.Contains(pt);

    public int GetUnoccupiedCount() => ValidatedPts.Count(cell => !Occupied.Contains(cell));

    public void AddSegment(SegmentConfig segment, bool isSkeleton)
    {
        segment.Init();
        Segments.Add(segment);
        foreach (var cell in segment.GetOccupyGridPoints())
        {
            Occupied.Add(cell);
            Point2SegId[cell] = segment.Id;
        }
        if (isSkeleton)
        {
            SkeletonIds.Add(segment.Id);
            Skeletons.Add(new SkeletonInfo(segment.Id, [.. segment.points], segment.Direction));
        }
    }

    public void RemoveLastSegment()
    {
        if (Segments.Count == 0)
            return;

        var segment = Segments[^1];
        Segments.RemoveAt(Segments.Count - 1);
        foreach (var cell in segment.GetOccupyGridPoints())
        {
            Occupied.Remove(cell);
            Point2SegId.Remove(cell);
        }
        if (SkeletonIds.Remove(segment.Id))
            ForgetSkeleton(segment.Id);
    }

    internal void ForgetSkeleton(int segmentId)
    {
        int place = Skeletons.FindLastIndex(skeleton => skeleton.SegmentId == segmentId);
        if (place >= 0)
            Skeletons.RemoveAt(place);
    }

    /// <summary>To be called when an arrow's head has moved, which changes its id.</summary>
    internal void MapCells(SegmentConfig segment)
    {
        foreach (var cell in segment.points)
            Point2SegId[cell] = segment.Id;
    }
}
