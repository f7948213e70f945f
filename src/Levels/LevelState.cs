using System.Diagnostics.CodeAnalysis;

namespace Levels;

/// <summary>What it costs that an arrow has run into another one.</summary>
public enum Bump
{
    /// <summary>Nothing: it has done so before.</summary>
    Again,
    LosesLife,

    /// <summary>It was the last life.</summary>
    LosesLevel,
}

/// <summary>
/// One level being played: lives, the arrows that remain, and what lies on the board. A listener's exception reaches
/// the caller, and the rules stay whole nevertheless.
/// </summary>
public class LevelState
{
    readonly Dictionary<int, SegmentConfig> _segmentConfigs = [];
    HashSet<int> _remaining = [];
    HashSet<int> _blocked = [];

    /// <summary>Raised with an arrow's id once it no longer remains, while the board still shows its cells as taken.</summary>
    public event Action<int>? SegmentRemoved;

    /// <summary>Raised with an arrow's id and whether it now counts as blocked.</summary>
    public event Action<int, bool>? BlockedChanged;

    /// <summary>Raised with the lives left, after a loss also when there were none to lose.</summary>
    public event Action<int>? LivesChanged;

    public LevelConfig LevelConfig { get; }
    public BoardData BoardData { get; private set; }
    public int Lives { get; private set; }

    /// <summary>The ids of the arrows still on the board.</summary>
    public IReadOnlySet<int> RemainingSegments => _remaining;

    /// <summary>The ids of the arrows on the board that have run into another one.</summary>
    public IReadOnlySet<int> BlockedSegments => _blocked;

    /// <summary>How many arrows have left since play began or went on.</summary>
    public int Combo { get; private set; }

    /// <summary>Whether taps on arrows are accepted.</summary>
    public bool SegmentClickable { get; set; }

    public bool DontLoseLives { get; set; }

    /// <summary>0 or less leaves the lives to the level's difficulty. Counts from the next <see cref="ResetPlayData"/>.</summary>
    public int OverrideMaxLives { get; set; }

    public int MaxLives => OverrideMaxLives > 0 ? OverrideMaxLives : LevelMisc.GetLevelLives(LevelConfig.difficulty);

    public bool CanPlay => Lives > 0 && SegmentClickable;

    /// <summary>The last arrow has left.</summary>
    public bool IsWon => _remaining.Count == 0;

    /// <summary>
    /// Sets all ids in the level and gives each arrow without a usable colour one of five random ones. Arrows of fewer
    /// than two points take no part.
    /// </summary>
    /// <param name="lineColorCount">How many line colours the theme has.</param>
    /// <param name="report">Receives what is wrong with arrows that are left out.</param>
    /// <exception cref="ArgumentException">Two arrows have their head on the same cell.</exception>
    public LevelState(LevelConfig level, int lineColorCount, Random random, Action<string>? report = null)
    {
        LevelConfig = level;
        var palette = LevelPalette.GetRandomColorIndexes(0, random);
        foreach (var segment in level.initialSegments.Where(segment => segment.IsValid(report)))
        {
            segment.Init();
            if (segment.colorDisplayIndex <= 0 || segment.colorDisplayIndex > lineColorCount)
                segment.colorDisplayIndex = palette[random.Next(palette.Count)] + 1;
            _segmentConfigs.Add(segment.Id, segment);
        }

        foreach (var sprite in level.initialSprites)
            sprite.Init();
        ResetPlayData();
    }

    /// <summary>Begins afresh: all arrows, all lives.</summary>
    [MemberNotNull(nameof(BoardData))]
    public void ResetPlayData() => SetPlayData(MaxLives, _segmentConfigs.Keys, []);

    /// <summary>Goes on where saved play stopped. Check the ids with <see cref="LevelMisc.IsRemainingSegmentsValid"/> first.</summary>
    [MemberNotNull(nameof(BoardData))]
    public void SetPlayData(int lives, IEnumerable<int> remaining, IEnumerable<int> blocked)
    {
        Lives = lives;
        _remaining = [.. remaining];
        _blocked = [.. blocked];
        BoardData = new BoardData(LevelConfig);
        foreach (var (id, segment) in _segmentConfigs)
            BoardData.SetSegment(_remaining.Contains(id) ? id : LevelMisc.EmptyPt, segment);
    }

    /// <summary>An arrow has reached what blocks it. From then on it counts as blocked.</summary>
    public Bump RunInto(int id)
    {
        if (IsSegmentBlocked(id))
            return Bump.Again;
        bool wasAlive = Lives > 0;
        SetSegmentBlocked(id, true);
        LostLife();
        return wasAlive && Lives == 0 ? Bump.LosesLevel : Bump.LosesLife;
    }

    public void LostLife()
    {
        if (DontLoseLives)
            return;
        Lives = Math.Max(Lives - 1, 0);
        LivesChanged?.Invoke(Lives);
    }

    /// <summary>Revives: the lives are then the same three in every level.</summary>
    public void AddLife()
    {
        Lives = LevelMisc.GetReliveLives();
        LivesChanged?.Invoke(Lives);
    }

    public SegmentConfig? GetSegmentConfig(int id) => _segmentConfigs.GetValueOrDefault(id);

    public bool IsSegmentBlocked(int id) => _blocked.Contains(id);

    public void SetSegmentBlocked(int id, bool blocked)
    {
        if (blocked ? _blocked.Add(id) : _blocked.Remove(id))
            BlockedChanged?.Invoke(id, blocked);
    }

    /// <summary>Takes an arrow off the board; one that no longer remains changes nothing.</summary>
    public void RemoveSegmentFromRemaining(int id)
    {
        if (!_remaining.Remove(id))
            return;

        Combo++;
        var (board, blocked) = (BoardData, _blocked);
        try
        {
            SegmentRemoved?.Invoke(id);
            SetSegmentBlocked(id, false);
        }
        finally
        {
            blocked.Remove(id);
            if (_segmentConfigs.TryGetValue(id, out var segment))
                board.SetSegment(LevelMisc.EmptyPt, segment);
        }
    }

    public void ClearCombo() => Combo = 0;

    /// <summary>Whether an arrow can leave now and, if not, what stops it.</summary>
    public EscapeResult TellSegmentRemovable(int id) =>
        _segmentConfigs.TryGetValue(id, out var segment) ? EscapeTest.Check(segment, BoardData) : EscapeResult.Unknown;

    public bool IsSegmentRemovable(int id) => TellSegmentRemovable(id).Removable;

    /// <summary>Whether this is the only arrow that can leave, on a board where that is hard to see.</summary>
    /// <param name="sharpEyeLimit">With fewer arrows than this, none is special.</param>
    public bool IsSegSpecial(int id, int sharpEyeLimit)
    {
        if (_remaining.Count < sharpEyeLimit || !IsSegmentRemovable(id))
            return false;
        foreach (int other in _remaining)
        {
            if (other != id && IsSegmentRemovable(other))
                return false;
        }

        return true;
    }

    /// <summary>The share of arrows that have left, 0 to 1.</summary>
    public float GetProgress()
    {
        int count = LevelConfig.GetSegmentCount();
        return count == 0 ? 0 : Math.Clamp((count - _remaining.Count) / (float)count, 0, 1);
    }
}
