using Levels;

namespace Authoring;

/// <summary>Turns a place on the difficulty curve into a plan for a level there.</summary>
public static class LevelRecipe
{
    /// <summary>Where the curve ends and boards stop growing.</summary>
    public const int LastGrade = 500;

    /// <summary>The only kind of cat so far.</summary>
    public const int CatId = 1;

    const int CatSize = 2;
    const int EasyLevels = 10;

    /// <summary>Few long arrows are soon seen through, so a hard board has none of the coarser grains.</summary>
    const float CoarsestHardGrain = 4.5f;

    static readonly LevelDifficulty[] _cadence =
        [LevelDifficulty.Normal, LevelDifficulty.Normal, LevelDifficulty.Hard, LevelDifficulty.Normal, LevelDifficulty.SuperHard];

    /// <summary>Fine and coarse boards take turns. Joining arrows makes them longer than planned here.</summary>
    static readonly float[] _cellsPerArrow = [3.5f, 5, 3, 6.5f, 3.5f, 4.5f, 9];

    /// <summary>Two easy, one hard, one easy, one very hard; but all are easy while boards are too small to be anything else.</summary>
    public static LevelDifficulty DifficultyOf(int number) => number <= EasyLevels ? LevelDifficulty.Normal : _cadence[(number - 1) % _cadence.Length];

    /// <param name="grade">1 to 500; boards grow quickly at first and slowly later.</param>
    /// <param name="shape">One of <see cref="BoardShapes.Names"/>, or the rectangle.</param>
    public static LevelPlan Plan(int id, int grade, LevelDifficulty difficulty, int seed, string shape = BoardShapes.Rectangle, int cats = 0) =>
        PlanOfSize(id, CellsAt(grade, difficulty), difficulty, seed, shape, cats);

    /// <param name="cells">For arrows; what the cats need comes on top.</param>
    public static LevelPlan PlanOfSize(int id, double cells, LevelDifficulty difficulty, int seed, string shape, int cats = 0)
    {
        double withCats = cells + cats * (CatSize + 1) * (CatSize + 1);
        var board = shape == BoardShapes.Rectangle ? MakePortrait(withCats) : BoardShapes.Make(shape, (int)withCats);
        var sprites = PlaceCats(board, cats, new SeededRandom(seed));
        return new LevelPlan(id, difficulty, shape, board, TargetsFor(board.validatedPts.Count, difficulty, id), seed) { Cats = sprites };
    }

    /// <summary>A plan for a board on which some arrows are drawn already.</summary>
    public static LevelPlan PlanAround(int id, LevelDifficulty difficulty, int seed, DrawnArrows drawn)
    {
        var board = BoardShapes.MakeRectangle(drawn.Width, drawn.Height);
        return new LevelPlan(id, difficulty, "diagonals", board, TargetsFor(board.validatedPts.Count, difficulty, id), seed) { Drawn = drawn.Arrows };
    }

    /// <summary>What a board of so many cells can reach without strain.</summary>
    static SegmentGenConfig TargetsFor(int cells, LevelDifficulty difficulty, int id)
    {
        float depth = MathF.Max(0.5f, 0.37f * MathF.Sqrt(cells) - 0.9f) * (difficulty == LevelDifficulty.SuperHard ? 1.1f : 1);
        float grain = cells < 80 ? 4.2f : _cellsPerArrow[id % _cellsPerArrow.Length];
        if (difficulty != LevelDifficulty.Normal)
            grain = MathF.Min(grain, CoarsestHardGrain);
        int arrows = Math.Max(3, (int)MathF.Round(cells / grain));
        return new SegmentGenConfig
        {
            targetAvgDepth = depth,
            targetDepthStd = depth,
            maxDepth = (int)MathF.Round(4.5f * depth + 2),
            targetSegmentCount = arrows,
            skeletonCount = Math.Max(2, arrows / 8),
            skeletonStyle = (SkeletonStyle)(id % 3),
        };
    }

    static double CellsAt(int grade, LevelDifficulty difficulty)
    {
        double progress = Math.Log(1 + grade / 8.0) / Math.Log(1 + LastGrade / 8.0);
        double growth = difficulty switch
        {
            LevelDifficulty.Hard => 1.2,
            LevelDifficulty.SuperHard => 1.4,
            _ => 1,
        };
        return growth * (18 + 330 * Math.Pow(progress, 1.7));
    }

    static BoardShapeConfig MakePortrait(double cells)
    {
        int width = Math.Max(4, (int)Math.Round(Math.Sqrt(cells / 1.4)));
        return BoardShapes.MakeRectangle(width, Math.Max(5, (int)Math.Round(cells / width)));
    }

    /// <summary>Cats sit a cell away from the edge and from each other, so that arrows can pass all around them.</summary>
    static List<SpriteConfig> PlaceCats(BoardShapeConfig board, int count, SeededRandom random)
    {
        var cats = new List<SpriteConfig>();
        for (int i = 0; i < count; i++)
        {
            var free = board.validatedPts.ToHashSet();
            var places = board.validatedPts.FindAll(cell => HasRoom(cell, free));
            if (places.Count == 0)
                break;
            var position = places[random.Next(places.Count)];
            cats.Add(new SpriteConfig(position, CatSize) { spriteId = CatId });
            BoardShapes.CutOut(board, position, CatSize);
        }
        return cats;
    }

    static bool HasRoom(GridPoint position, HashSet<GridPoint> free)
    {
        for (int y = -1; y <= CatSize + 1; y++)
        {
            for (int x = -1; x <= CatSize + 1; x++)
            {
                if (!free.Contains(position + new GridPoint(x, y)))
                    return false;
            }
        }
        return true;
    }
}
