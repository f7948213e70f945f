using System.Text;
using Levels;

namespace Authoring;

/// <summary>What is wrong with a level, and how hard it is. The statistics stay 0 unless every arrow can leave.</summary>
public sealed class LevelAnalyzeResult
{
    public int LevelId;

    /// <summary>Size of the smallest box around arrows and cats.</summary>
    public int Width;
    public int Height;

    public LevelDifficulty Difficulty;

    /// <summary>Pending arrows included.</summary>
    public int SegCount;

    public bool SegmentColorInvalidated;
    public bool BoardInvalidated;
    public bool SpritesInvalidated;
    public bool SegmentsInvalidated;
    public bool Removable;

    /// <summary>An arrow's depth is the number of arrows that must leave before it.</summary>
    public int MaxDepth;
    public float AvgDepth;
    public float DepthStd;
    public SortedDictionary<int, int> DepthDistribution = [];

    /// <summary>In cells; a diagonal step counts two.</summary>
    public int MaxLength;
    public float AvgLength;
    public float LengthStd;

    public HashSet<int> InValidatedSegIds = [];
    public HashSet<int> UnRemovableSegIds = [];

    /// <summary>The report, or null when none was asked for.</summary>
    public StringBuilder? MessageSb;

    public LevelAnalyzeResult(int levelId, bool enableMessage)
    {
        LevelId = levelId;
        MessageSb = enableMessage ? new StringBuilder() : null;
    }

    public bool HasMessage => MessageSb is not null;

    public bool IsValidated =>
        !SegmentColorInvalidated && !BoardInvalidated && !SpritesInvalidated && !SegmentsInvalidated && Removable;

    public string GetText() => MessageSb?.ToString() ?? "";

    public bool IsSegmentOk(int segId) => !InValidatedSegIds.Contains(segId) && !UnRemovableSegIds.Contains(segId);
}
