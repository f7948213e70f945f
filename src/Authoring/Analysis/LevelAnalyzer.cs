using System.Globalization;
using Levels;

namespace Authoring;

/// <summary>Checks one level and measures how hard it is. Made for one analysis: after a change, make a new one.</summary>
public sealed partial class LevelAnalyzer(LevelConfig levelConfig, bool enableMessage)
{
    readonly LevelConfig _levelConfig = levelConfig;
    readonly List<SegmentConfig> _pendingSegments = [];

    public LevelAnalyzeResult Result { get; set; } = new(levelConfig.levelId, enableMessage) { Difficulty = levelConfig.difficulty };

    /// <summary>A whole analysis in one call.</summary>
    public static LevelAnalyzeResult Measure(LevelConfig level, bool enableMessage = false)
    {
        var analyzer = new LevelAnalyzer(level, enableMessage);
        analyzer.Analyze(false);
        return analyzer.Result;
    }

    /// <summary>Arrows to be judged together with the level's own, in place of those given before.</summary>
    public void AddPendingSegments(List<SegmentConfig> segments)
    {
        _pendingSegments.Clear();
        _pendingSegments.AddRange(segments);
    }

    public List<SegmentConfig> CombineWithPending() => [.. _levelConfig.initialSegments, .. _pendingSegments];

    /// <param name="onlySolvable">Arrows may lack a colour.</param>
    public void Analyze(bool onlySolvable)
    {
        if (!onlySolvable)
            ValidateColors();
        ValidateBoard();
        if (Result.BoardInvalidated)
            return;
        ValidateSprites();
        if (Result.SpritesInvalidated)
            return;

        ValidateAllSegments();
        Result.Removable = _pendingSegments.Count > 0
            ? SolvabilityUtil.CheckSolvable(CombineWithPending(), 0, 0, _levelConfig.gridWidth - 1, _levelConfig.gridHeight - 1)
            : SolvabilityUtil.CheckSolvable(_levelConfig);
        AnalyzeSegInfo();
    }

    /// <summary>Whether an arrow through these points would fit into the level. Nothing is kept of it.</summary>
    public bool ValidateDraftSegment(List<GridPoint> draftPoints) => ValidateSegment(new SegmentConfig(draftPoints), true);

    /// <summary>How many arrows must leave before this one, or -1 for an unknown id.</summary>
    public int GetSegDepth(int segId) => _segInfos.GetValueOrDefault(segId)?.Depth ?? -1;

    public void ValidateColors()
    {
        if (_levelConfig.initialSegments.Exists(segment => segment.colorDisplayIndex <= 0))
        {
            Result.SegmentColorInvalidated = true;
            Log("Invalidate Color : 必须为所有线段指定颜色");
        }
    }

    public void ValidateBoard()
    {
        var (width, height) = (_levelConfig.gridWidth, _levelConfig.gridHeight);
        if (width is < 1 or > 999 || height is < 1 or > 999)
        {
            Result.BoardInvalidated = true;
            Log($"Invalidate Size : {width}x{height}");
            return;
        }
        _levelConfig.GetCompressSize(out _, out _, out Result.Width, out Result.Height);
        Log($"Width : {Result.Width} , Height : {Result.Height}");
    }

    public void ValidateSprites()
    {
        foreach (var sprite in _levelConfig.initialSprites.Where(sprite => sprite.spriteId == -1))
        {
            Result.SpritesInvalidated = true;
            Log($"Sprite {sprite.CalcSpriteId()} Is Empty");
        }
    }

    public void ValidateAllSegments()
    {
        Result.SegCount = _levelConfig.GetSegmentCount() + _pendingSegments.Count;
        if (Result.SegCount == 0)
        {
            Result.SegmentsInvalidated = true;
            Log("Empty Segments");
            return;
        }

        Log($"Segments Count: {Result.SegCount}");
        foreach (var segment in _levelConfig.initialSegments.Where(segment => !ValidateSegment(segment, false)))
        {
            Result.SegmentsInvalidated = true;
            Result.InValidatedSegIds.Add(segment.Id);
        }
        foreach (var segment in _pendingSegments.Where(segment => !ValidateSegment(segment, false)))
            Result.InValidatedSegIds.Add(segment.Id);
    }

    /// <summary>Runs every check on one arrow. Unless it is a draft, its cells count as taken from then on.</summary>
    public bool ValidateSegment(SegmentConfig segmentConfig, bool isDraft)
    {
        segmentConfig.Init();
        int id = segmentConfig.Id;
        bool valid = true;
        if (segmentConfig.points.Count < 2)
            Fail("POINT COUNT < 2");
        if (!IsSegmentInBoard(segmentConfig))
            Fail("has OUTSIDE POINT");
        if (IsSegmentCrossSprites(segmentConfig))
            Fail("has POINT INSIDE Animals Areas");
        valid &= IsSegmentEightDirectional(segmentConfig);

        if (!(isDraft ? CheckDraftOccupyBoard(segmentConfig) : OccupyBoardBySegment(segmentConfig)))
            Fail("INTERSECT self or others");
        return valid;

        void Fail(string reason)
        {
            valid = false;
            Log($"Seg {id} {reason}");
        }
    }

    /// <summary>Builds the blocking graph, takes the arrows off in order and draws up the statistics.</summary>
    public void AnalyzeSegInfo()
    {
        _segInfos.Clear();
        _removedSegIds.Clear();
        bool headsDiffer = true;
        foreach (var segment in _levelConfig.initialSegments)
            headsDiffer &= _segInfos.TryAdd(segment.Id, GetSegmentInfo(segment));
        foreach (var segment in _pendingSegments)
            _segInfos.TryAdd(segment.Id, GetSegmentInfo(segment));
        CollectAllSegInfoAndRemove();

        bool allRemoved = headsDiffer && _segInfos.Count > 0 && _segInfos.Count == _removedSegIds.Count;
        if (allRemoved != Result.Removable)
        {
            Log("level validate ERROR");
            Result.Removable = false;
        }
        if (Result.Removable)
            ExportSegInfo();
        else
            ReportStuckSegments();
    }

    /// <summary>Writes depths and lengths into the result and the report.</summary>
    public void ExportSegInfo()
    {
        if (_segInfos.Count == 0)
            return;

        Result.BeginMeasures();
        var depths = _segInfos.Values.Select(info => info.Depth).ToList();
        Result.MaxDepth = depths.Max();
        (Result.AvgDepth, Result.DepthStd) = Spread.Of(depths);
        Result.DepthDistribution = Distribution(depths);
        LogStatistics("Depth", Result.MaxDepth, Result.AvgDepth, Result.DepthStd, Result.DepthDistribution);

        var lengths = _segInfos.Values.Select(info => info.Length).ToList();
        Result.MaxLength = lengths.Max();
        (Result.AvgLength, Result.LengthStd) = Spread.Of(lengths);
        LogStatistics("Length", Result.MaxLength, Result.AvgLength, Result.LengthStd, Distribution(lengths));
    }

    /// <summary>Adds to the report, if there is one. Appended text leaves its line open.</summary>
    public void Log(string message, bool append = false)
    {
        Result.MessageSb?.Append(message);
        if (!append)
            Result.MessageSb?.Append('\n');
    }

    void ReportStuckSegments()
    {
        Log("level is not REMOVABLE");
        foreach (var info in _segInfos.Values.Where(info => !_removedSegIds.Contains(info.Id)))
        {
            Result.UnRemovableSegIds.Add(info.Id);
            Log($"Seg {info.Id} UnRemovable,unlocked by:", true);
            foreach (int blocker in info.BlockedBy)
                Log($"{blocker},", true);
            Log("");
        }
    }

    static SortedDictionary<int, int> Distribution(List<int> values) => new(values.CountBy(value => value).ToDictionary());

    void LogStatistics(string name, int max, float average, float deviation, SortedDictionary<int, int> distribution)
    {
        Log($"Max {name} : {max}");
        Log(string.Create(CultureInfo.InvariantCulture, $"Avg {name} : {average:f2}"));
        Log(string.Create(CultureInfo.InvariantCulture, $"{name} Std : {deviation:f2}"));
        Log($"{name} Distribution:");
        foreach (var (value, count) in distribution)
            Log($"  {name} {value} : {count}");
    }
}
