using Levels;

namespace Authoring;

/// <summary>One level of the shipped content.</summary>
/// <param name="Path">Its file, seen from the assets folder, with forward slashes.</param>
/// <param name="Plan">Null for a level that was made by hand, which no tool touches.</param>
public sealed record SeriesLevel(string Path, Func<LevelPlan>? Plan);

/// <summary>An ordered list of level ids that the game plays through.</summary>
/// <param name="Path">Its file, seen from the assets folder, with forward slashes.</param>
/// <param name="LevelPath">The file of each of its levels, with {id} in place of the id.</param>
public sealed record SeriesOrder(string Path, string LevelPath, SequenceJson Sequence);

/// <summary>Everything that the game ships: the main line, the daily levels and the pools that follow the last level.</summary>
public static class LevelSeries
{
    const int MainLevels = 500;
    const int HandMadeLevels = 5;
    const int DailyLevels = 100;

    /// <summary>On smaller boards a shape can't be made out.</summary>
    const int FirstShapedLevel = 20;

    /// <summary>Of the main line's last level, which is to be remembered.</summary>
    const string LastShape = "cat";

    const string MainFolder = "QXGame/GamePlay";
    const string DailyFolder = "QXGame/Bundles/DailyLevels";
    const string LoopFolder = "QXGame/Bundles/LoopLevels";
    const string MainLevelPath = MainFolder + "/Levels/level_{id}.json";
    const string DailyLevelPath = DailyFolder + "/daily_level_{id}.json";

    static readonly (LevelDifficulty Difficulty, int Count)[] _pools =
        [(LevelDifficulty.Normal, 40), (LevelDifficulty.Hard, 20), (LevelDifficulty.SuperHard, 20)];

    public static IReadOnlyList<SeriesLevel> Levels { get; } =
        [.. Enumerable.Range(1, MainLevels).Select(MainLevel), .. Enumerable.Range(1, DailyLevels).Select(DailyLevel), .. LoopLevels()];

    public static IReadOnlyList<SeriesOrder> Orders { get; } =
    [
        new($"{MainFolder}/LevelMapSetting.json", MainLevelPath, MakeOrder("LevelMapSetting", "main/level/{id}.json", MainLevels)),
        new($"{DailyFolder}/DailyLevelMapSetting.json", DailyLevelPath, MakeOrder("DailyLevelMapSetting", "daily/level/{id}.json", DailyLevels)),
    ];

    static SeriesLevel MainLevel(int number) =>
        new(MainLevelPath.Replace("{id}", $"{number}"), number <= HandMadeLevels ? null : () => PlanMain(number));

    static LevelPlan PlanMain(int number)
    {
        var difficulty = LevelRecipe.DifficultyOf(number);
        int seed = number * 10_000;
        if (DrawnArrows.Find(number) is { } drawn)
            return LevelRecipe.PlanAround(number, difficulty, seed, drawn);
        if (number % 8 == 4 && number >= FirstShapedLevel)
            return LevelRecipe.Plan(number, number, difficulty, seed, number == MainLevels ? LastShape : ShapeOf(number / 8));
        return LevelRecipe.Plan(number, number, difficulty, seed, cats: number >= 15 && number % 12 == 3 ? CatsAt(number) : 0);
    }

    /// <summary>A day's level doesn't depend on how far the player is, so easy and hard days take turns.</summary>
    static SeriesLevel DailyLevel(int number) => new(DailyLevelPath.Replace("{id}", $"{number}"), () =>
    {
        int grade = 40 + number * 37 % 121;
        int seed = 10_000_000 + number * 10_000;
        return number % 6 == 0
            ? LevelRecipe.Plan(number, grade, LevelRecipe.DifficultyOf(grade), seed, ShapeOf(number / 6 + 5))
            : LevelRecipe.Plan(number, grade, LevelRecipe.DifficultyOf(grade), seed, cats: number % 10 == 5 ? CatsAt(grade) : 0);
    });

    static IEnumerable<SeriesLevel> LoopLevels()
    {
        foreach (var (difficulty, count) in _pools)
        {
            for (int i = 1; i <= count; i++)
            {
                var (number, grade) = (i, 300 + i * 200 / count);
                int id = ((int)difficulty + 1) * 1000 + number;
                yield return new($"{LoopFolder}/{difficulty}/loop_{difficulty.ToString().ToLowerInvariant()}_{number}.json", () =>
                    LevelRecipe.Plan(id, grade, difficulty, 20_000_000 + id * 10_000, number % 8 == 4 ? ShapeOf(number / 8 + id / 200) : BoardShapes.Rectangle));
            }
        }
    }

    static string ShapeOf(int turn) => BoardShapes.Names[turn % BoardShapes.Names.Count];

    static int CatsAt(int grade) => 1 + grade / 170;

    static SequenceJson MakeOrder(string name, string levelFile, int count) =>
        new() { format = 1, name = name, levelFile = levelFile, levelIds = [.. Enumerable.Range(1, count)] };
}
