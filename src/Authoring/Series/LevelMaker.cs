using Levels;

namespace Authoring;

/// <summary>Makes the level of a plan: tries many layouts and keeps the one nearest to its targets that is also fun.</summary>
public static class LevelMaker
{
    /// <summary>A layout rated this well ends the search.</summary>
    const float GoodEnough = 0.4f;

    const int Tries = 150;

    /// <summary>The search goes on for so many in all while no layout has passed.</summary>
    const int LastTries = 3000;

    /// <param name="isTaken">Says of a finished level whether another one has the same arrows; it is passed over then.</param>
    /// <param name="report">Hears before each layout its number, and how many there will be at most.</param>
    /// <returns>Null when no layout passes all gates.</returns>
    public static LevelConfig? Make(LevelPlan plan, Func<LevelConfig, bool>? isTaken = null, Action<int, int>? report = null)
    {
        var ctx = new SegGenContext();
        var (best, bestRating) = ((LevelConfig?)null, float.MaxValue);
        for (int i = 0; i < (best is null ? LastTries : Tries) && bestRating > GoodEnough; i++)
        {
            report?.Invoke(i + 1, best is null ? LastTries : Tries);
            int seed = plan.Seed + i;
            Start(ctx, plan, seed);
            SegGenerator.RunPipeline(ctx);
            if (!KeepsLimits(ctx) || Rate(ctx, plan) >= bestRating || !ArrowTurner.Turn(ctx, plan))
                continue;
            float rating = Rate(ctx, plan);
            if (!KeepsLimits(ctx) || rating >= bestRating)
                continue;

            var level = ToLevel(ctx, plan, seed);
            if (LevelGate.FindFault(level, plan) is null && isTaken?.Invoke(level) != true)
                (best, bestRating) = (level, rating);
        }
        return best;
    }

    /// <summary>Rates a finished level as if it had just been generated; lower is better.</summary>
    public static float Rate(LevelConfig level, LevelPlan plan)
    {
        var ctx = new SegGenContext();
        ctx.Init(plan.Board.validatedPts, plan.Targets, plan.Seed);
        foreach (var arrow in level.initialSegments)
            ctx.AddSegment(new SegmentConfig(arrow.GetOccupyGridPoints(), true), false);
        SolvabilityUtil.Validate(ctx);
        return Rate(ctx, plan);
    }

    static float Rate(SegGenContext ctx, LevelPlan plan) =>
        SegGenerator.ScoreResult(ctx) + Dullness.Rate(ctx.Segments, SolvabilityUtil.AnalyzeDepth(ctx)) + SeenAtOnce(ctx, plan);

    /// <summary>On a hard board some arrows should look far before they meet another.</summary>
    static float SeenAtOnce(SegGenContext ctx, LevelPlan plan) =>
        plan.Difficulty == LevelDifficulty.Normal ? 0 : 4 * MathF.Max(0, 1.4f - new CarelessPlayer(plan.Draft(ctx.Segments)).Distance);

    static bool KeepsLimits(SegGenContext ctx) =>
        ctx.LastValidation is { MaxDepthOk: true, CoverageRate: >= LevelGate.LeastCoverage };

    static void Start(SegGenContext ctx, LevelPlan plan, int seed)
    {
        ctx.Init(plan.Board.validatedPts, plan.Targets, seed);
        foreach (var drawn in plan.Drawn)
        {
            var arrow = new SegmentConfig(drawn.GetOccupyGridPoints(), true);
            ctx.AddSegment(arrow, false);
            ctx.FixedSegIds.Add(arrow.Id);
        }
    }

    static LevelConfig ToLevel(SegGenContext ctx, LevelPlan plan, int seed)
    {
        var level = plan.Draft(ctx.Segments.ConvertAll(arrow => new SegmentConfig(arrow.points, arrow.IsPointsUnSimplified)));
        level.description = $"{plan.Shape}, seed {seed}";
        level.Simplify();
        ArrowPainter.Paint(level, seed);
        return level;
    }
}
