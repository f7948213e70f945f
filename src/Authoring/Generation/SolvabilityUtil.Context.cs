using Levels;

namespace Authoring;

public static partial class SolvabilityUtil
{
    /// <summary>Whether the arrows placed so far, with one more if given, can all leave.</summary>
    public static bool CheckSolvable(SegGenContext ctx, SegmentConfig? extraSeg = null) =>
        CheckSolvable(ctx.Segments, ctx.MinX, ctx.MinY, ctx.MaxX, ctx.MaxY, extraSeg);

    public static DepthAnalysisResult AnalyzeDepth(SegGenContext ctx) =>
        AnalyzeDepth(ctx.Segments, ctx.MinX, ctx.MinY, ctx.MaxX, ctx.MaxY);

    /// <summary>The mean depth alone, far faster than a whole analysis.</summary>
    /// <returns>Null when the arrows can't all leave.</returns>
    public static float? MeanDepth(SegGenContext ctx, SegmentConfig? extraSeg = null) =>
        CheckSolvable(ctx, extraSeg) ? Graph.MeanDepth() : null;

    public static void FindEdgePoints(SegGenContext ctx) => FindEdgePoints(ctx.ValidSet, ctx.ValidatedPts, ctx.EdgePoints);

    public static ArrowDirection GetNearestBoundaryDirection(SegGenContext ctx, List<GridPoint> path) =>
        GetNearestBoundaryDirection(path, ctx.MinX, ctx.MinY, ctx.MaxX, ctx.MaxY);

    /// <summary>Compares the layout with its targets and keeps the answer in the context.</summary>
    public static ValidationResult Validate(SegGenContext ctx)
    {
        var depth = AnalyzeDepth(ctx);
        var (targets, arrows) = (ctx.Config, ctx.Segments.Count);
        return ctx.LastValidation = new ValidationResult
        {
            ActualAvgDepth = depth.AvgDepth,
            ActualDepthStd = depth.DepthStd,
            ActualMaxDepth = depth.MaxDepth,
            ActualSegmentCount = arrows,
            ActualAvgLength = arrows == 0 ? 0 : (float)ctx.Segments.Sum(segment => segment.GetTotalLength()) / arrows,
            CoverageRate = ctx.ValidatedPts.Count == 0 ? 0 : (float)ctx.Occupied.Count / ctx.ValidatedPts.Count,
            AvgDepthOk = MathF.Abs(depth.AvgDepth - targets.targetAvgDepth) <= targets.targetAvgDepth,
            DepthStdOk = MathF.Abs(depth.DepthStd - targets.targetDepthStd) <= targets.targetDepthStd,
            MaxDepthOk = depth.MaxDepth <= targets.maxDepth,
        };
    }
}
