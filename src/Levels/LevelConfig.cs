using System.Text.Json.Serialization;

namespace Levels;

/// <summary>A level as it is stored: the board's size, its arrows and its trapped cats.</summary>
public sealed class LevelConfig
{
    /// <summary>The version of the level code; not written to files.</summary>
    public const string CodeVersion = "1.7.0";

    public int levelId;

    /// <summary>The author's notes; play doesn't read them.</summary>
    public string? description;

    public LevelDifficulty difficulty;
    public int gridWidth = 10;
    public int gridHeight = 10;
    public List<SegmentConfig> initialSegments = [];
    public List<SpriteConfig> initialSprites = [];

    /// <summary>There are cats to save.</summary>
    [JsonIgnore]
    public bool IsSaving => initialSprites is { Count: > 0 };

    public int GetSegmentCount() => initialSegments?.Count ?? 0;

    public bool InBounds(int x, int y) => x >= 0 && y >= 0 && x < gridWidth && y < gridHeight;

    /// <summary>Brings every arrow's id up to date as well.</summary>
    public HashSet<int> GetAllSegmentIds() => [.. (initialSegments ?? []).Select(segment => segment.CalcSegmentId())];

    /// <summary>A quick look for authoring tools, far from the full check that a delivered level passes.</summary>
    /// <param name="report">Receives the first thing that is wrong.</param>
    public bool IsValid(Action<string>? report = null)
    {
        if (gridWidth <= 0 || gridHeight <= 0)
            return Fail($"关卡{levelId}：网格尺寸无效");
        if (GetSegmentCount() == 0)
            return Fail($"关卡{levelId}：至少需要一个线段");

        int faulty = initialSegments.FindIndex(segment => !segment.IsValid(report));
        return faulty < 0 || Fail($"关卡{levelId}：线段{faulty}配置无效");

        bool Fail(string message)
        {
            report?.Invoke(message);
            return false;
        }
    }

    public void Simplify() => initialSegments?.ForEach(segment => segment.Simplify());

    /// <summary>The tight bounds of arrows and cats; all zero without arrows.</summary>
    public void GetCompressSize(out int originX, out int originY, out int width, out int height)
    {
        (originX, originY, width, height) = (0, 0, 0, 0);
        if (GetSegmentCount() == 0)
            return;

        int minX = gridWidth - 1, minY = gridHeight - 1, maxX = 0, maxY = 0;
        foreach (var point in initialSegments.SelectMany(segment => segment.points))
            Include(point, 0);
        foreach (var sprite in initialSprites ?? [])
            Include(sprite.position, sprite.size);

        (originX, originY, width, height) = (minX, minY, maxX - minX + 1, maxY - minY + 1);

        void Include(GridPoint point, int size)
        {
            (minX, minY) = (Math.Min(minX, point.x), Math.Min(minY, point.y));
            (maxX, maxY) = (Math.Max(maxX, point.x + size), Math.Max(maxY, point.y + size));
        }
    }
}
