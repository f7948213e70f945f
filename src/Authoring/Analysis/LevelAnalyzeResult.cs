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

    int? _measuresBegin;

    public LevelAnalyzeResult(int levelId, bool enableMessage)
    {
        LevelId = levelId;
        MessageSb = enableMessage ? new StringBuilder() : null;
    }

    public bool HasMessage => MessageSb is not null;

    public bool IsValidated =>
        !SegmentColorInvalidated && !BoardInvalidated && !SpritesInvalidated && !SegmentsInvalidated && Removable;

    public string GetText() => MessageSb?.ToString() ?? "";

    /// <summary>The report without the measures, which come last.</summary>
    public string GetFaultText() => MessageSb?.ToString(0, _measuresBegin ?? MessageSb.Length) ?? "";

    /// <summary>Whatever the report gets from now on are measures.</summary>
    internal void BeginMeasures() => _measuresBegin = MessageSb?.Length;

    public bool IsSegmentOk(int segId) => !InValidatedSegIds.Contains(segId) && !UnRemovableSegIds.Contains(segId);
}
