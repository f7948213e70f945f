using Levels;

namespace Authoring;

/// <summary>
/// Fills a board of any shape with arrows that can all leave it: cuts the cells into paths, places each path
/// the better way round, then turns, lengthens and joins arrows without ever making the board unsolvable.
/// </summary>
public static partial class SegGenerator
{
    static readonly Action<SegGenContext>[] _steps =
        [StepPrepare, StepGenerateSkeleton, StepFillRemaining, StepRefine, StepMergeConsecutive, StepValidate];

    /// <summary>
    /// Tries several layouts and leaves the best in the context. Seeds come from the clock, one a second:
    /// whoever wants many different layouts calls <see cref="RunPipeline"/> with seeds of its own.
    /// </summary>
    public static void Generate(SegGenContext ctx, List<GridPoint> validPts, SegmentGenConfig cfg, int maxTrials)
    {
        var (seed, bestSeed, bestScore) = (1, 1, float.MaxValue);
        for (int trial = 1; trial <= maxTrials; trial++)
        {
            seed = unchecked((int)DateTimeOffset.UtcNow.ToUnixTimeSeconds());
            ctx.Init(validPts, cfg, seed);
            RunPipeline(ctx);
            float score = ScoreResult(ctx);
            var found = ctx.LastValidation!;
            ctx.Log?.Invoke(FormattableString.Invariant($"[V2] Trial {trial} (seed={seed}): score={score:F2}, avgDepth={found.ActualAvgDepth:F2}, coverage={found.CoverageRate:P1}"));
            if (score < bestScore)
                (bestSeed, bestScore) = (seed, score);
            if (found.IsValid && found.CoverageRate >= 0.98f)
                break;
        }

        if (seed != bestSeed)
        {
            ctx.Init(validPts, cfg, bestSeed);
            RunPipeline(ctx);
        }
        ctx.Log?.Invoke(FormattableString.Invariant($"[V2] Best: seed={bestSeed}, score={bestScore:F2}"));
    }

    /// <summary>All steps in order, on a context that was just initialised.</summary>
    public static void RunPipeline(SegGenContext ctx)
    {
        foreach (var step in _steps)
            step(ctx);
    }

    /// <summary>Lower is better. One percent of the board left empty weighs as much as a mean depth 0.1 off its target.</summary>
    public static float ScoreResult(SegGenContext ctx)
    {
        if (ctx.LastValidation is not { } found)
            return float.MaxValue;
        return 20 * (1 - found.CoverageRate)
            + 2 * MathF.Abs(found.ActualAvgDepth - ctx.Config.targetAvgDepth)
            + 0.5f * MathF.Abs(found.ActualDepthStd - ctx.Config.targetDepthStd)
            + Math.Max(0, found.ActualMaxDepth - ctx.Config.maxDepth);
    }

    /// <summary>Runs the step after the last one.</summary>
    /// <returns>False when there was none left to run.</returns>
    public static bool StepNext(SegGenContext ctx)
    {
        if (ctx.CurrentStep < GenerationStep.Validate)
        {
            ExecuteStep(ctx, ctx.CurrentStep + 1);
            return true;
        }
        ctx.CurrentStep = GenerationStep.Complete;
        return false;
    }

    public static void ExecuteStep(SegGenContext ctx, GenerationStep step)
    {
        if (step is > GenerationStep.None and < GenerationStep.Complete)
            _steps[(int)step - 1](ctx);
    }

    /// <summary>Plans paths over all cells.</summary>
    public static void StepPrepare(SegGenContext ctx)
    {
        var (cells, wanted) = (ctx.ValidatedPts.Count, ctx.Config.targetSegmentCount);
        ctx.RemainingQuota = wanted;
        ctx.AvgLength = (float)cells / wanted;
        if (ctx.Config.skeletonStyle == SkeletonStyle.EdgeFirst)
            SolvabilityUtil.FindEdgePoints(ctx);
        PlanPaths(ctx);
        ctx.CurrentStep = GenerationStep.Prepare;
        ctx.Log?.Invoke(FormattableString.Invariant($"[V2] Prepare: totalPoints={cells}, targetCount={wanted}, avgLength={ctx.AvgLength:F1}, plannedPaths={ctx.PlannedPaths.Count}"));
    }

    /// <summary>Places the guiding paths, those that can be.</summary>
    public static void StepGenerateSkeleton(SegGenContext ctx)
    {
        int end = Math.Min(ctx.Config.skeletonCount, ctx.PlannedPaths.Count);
        for (int i = ctx.PlannedPathIndex; i < end; i++)
            TryPlacePlannedPath(ctx, ctx.PlannedPaths[i], true);
        ctx.PlannedPathIndex = end;
        ctx.RemainingQuota = ctx.Config.targetSegmentCount - ctx.Segments.Count;
        ctx.CurrentStep = GenerationStep.GenerateSkeleton;
        ctx.Log?.Invoke($"[V2] GenerateSkeleton: skeletons={ctx.Skeletons.Count}, segments={ctx.Segments.Count}");
    }

    /// <summary>Places the other paths. Cells of those that can't be placed stay free.</summary>
    public static void StepFillRemaining(SegGenContext ctx)
    {
        foreach (var path in ctx.PlannedPaths.Skip(ctx.PlannedPathIndex))
            TryPlacePlannedPath(ctx, path, false);
        ctx.CurrentStep = GenerationStep.FillRemaining;
        ctx.Log?.Invoke($"[V2] FillRemaining: segments={ctx.Segments.Count}, unoccupied={ctx.GetUnoccupiedCount()}");
    }

    public static void StepValidate(SegGenContext ctx)
    {
        var found = SolvabilityUtil.Validate(ctx);
        var targets = ctx.Config;
        ctx.CurrentStep = GenerationStep.Validate;
        ctx.Log?.Invoke(FormattableString.Invariant($"[V2] Validate: avgDepth={found.ActualAvgDepth:F2} (target={targets.targetAvgDepth}), depthStd={found.ActualDepthStd:F2} (target={targets.targetDepthStd}), maxDepth={found.ActualMaxDepth} (limit={targets.maxDepth}), coverage={found.CoverageRate:P1}"));
    }

    /// <summary>Places a path with its head at the end that brings the mean depth nearer to the target.</summary>
    /// <returns>False when neither way leaves the board solvable.</returns>
    public static bool TryPlacePlannedPath(SegGenContext ctx, List<GridPoint> path, bool isSkeleton)
    {
        if (path.Count < 2)
            return false;

        var forward = new SegmentConfig(path, true);
        var reversed = new SegmentConfig(Enumerable.Reverse(path), true);
        var chosen = (SolvabilityUtil.MeanDepth(ctx, forward), SolvabilityUtil.MeanDepth(ctx, reversed)) switch
        {
            (null, null) => null,
            (_, null) => forward,
            (null, _) => reversed,
            ({ } a, { } b) => OffTarget(ctx, a) <= OffTarget(ctx, b) ? forward : reversed,
        };
        if (chosen is null)
            return false;
        ctx.AddSegment(chosen, isSkeleton);
        return true;
    }

    /// <summary>Whether two cells share a side.</summary>
    public static bool IsAdjacent(GridPoint a, GridPoint b) => Math.Abs(a.x - b.x) + Math.Abs(a.y - b.y) == 1;

    static float OffTarget(SegGenContext ctx, float meanDepth) => MathF.Abs(meanDepth - ctx.Config.targetAvgDepth);
}
