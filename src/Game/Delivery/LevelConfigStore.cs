using System.Diagnostics.CodeAnalysis;
using Levels;
using Pelko;

namespace QXGame;

/// <summary>
/// Delivered levels, judged and ready to play; one that nobody can win is no use either. A level that could not be kept on the disk
/// stays in memory, the latest few at least, so that what was fetched for play can be played. Main thread only.
/// </summary>
public sealed partial class LevelConfigStore(JsonStoreConfig config, IReadOnlySet<int> supportedSpriteIds)
{
    const int ProtectedPathCapacity = 8;

    readonly JsonFileStore _fileStore = new(config);
    readonly Dictionary<string, LevelConfig> _memoryCache = [];
    readonly PathCounts _inflightPreload = new();
    readonly PathCounts _foregroundPreload = new();

    /// <summary>Have no other ready copy than the one in memory; the least recently used comes first.</summary>
    readonly List<string> _protectedPaths = [];

    /// <summary>Grows with each <see cref="Clear"/>, so that what was asked for before comes to nothing.</summary>
    int _protectionGeneration;

    /// <summary>Reads the text of a level file without judging it; null when it is none.</summary>
    public static LevelConfig? ParseLevelJson(string json)
    {
        try
        {
            return LevelFile.Parse(json);
        }
        catch (FormatException)
        {
            return null;
        }
    }

    /// <summary>Fetches a level for play.</summary>
    /// <returns>Whether it is ready now.</returns>
    public async Task<bool> PreloadAsync(string? fileName)
    {
        if (string.IsNullOrEmpty(fileName))
            return false;
        int generation = _protectionGeneration;
        _foregroundPreload.Add(fileName);
        _inflightPreload.Add(fileName);
        LevelConfig? level;
        try
        {
            level = await GetAsync(fileName);
        }
        finally
        {
            _inflightPreload.Remove(fileName);
            _foregroundPreload.Remove(fileName);
        }
        if (generation != _protectionGeneration)
        {
            if (!_protectedPaths.Contains(fileName))
                _memoryCache.Remove(fileName);
            return false;
        }
        if (level is null || IsPersistedReady(fileName))
            _protectedPaths.Remove(fileName);
        else
            Protect(fileName, level);
        return level is not null;
    }

    public async Task<LevelConfig?> GetAsync(string? fileName)
    {
        if (string.IsNullOrEmpty(fileName))
            return null;
        if (_memoryCache.TryGetValue(fileName, out var known))
            return known;
        return Keep(fileName, await _fileStore.GetJsonAsync(fileName, json => ValidateLevelJson(json, fileName)));
    }

    /// <summary>Finds a level in memory or on the disk, at once. The level belongs to the store: play a copy.</summary>
    public bool TryGetReadyConfig(string? fileName, [NotNullWhen(true)] out LevelConfig? level)
    {
        level = null;
        if (string.IsNullOrEmpty(fileName))
            return false;
        if (_memoryCache.TryGetValue(fileName, out level))
        {
            if (_protectedPaths.Remove(fileName))
                _protectedPaths.Add(fileName);
            return true;
        }
        level = Keep(fileName, ReadDisk(fileName));
        return level is not null;
    }

    public bool IsReady(string? fileName) => TryGetReadyConfig(fileName, out _);

    /// <summary>Whether the copy on the disk could be played now.</summary>
    public bool IsPersistedReady(string path) => ReadDisk(path) is not null;

    /// <summary>Forgets what is in memory, after the files on the disk have gone.</summary>
    public void Clear()
    {
        _protectionGeneration++;
        _memoryCache.Clear();
        _protectedPaths.Clear();
        _drainReady.Clear();
    }

    public IReadOnlyList<string> GetPreloadingPaths() => [.. _inflightPreload.Paths];

    DeliveryValidationResult ValidateLevelJson(string json, string fileName)
    {
        if (ParseLevelJson(json) is not { levelId: var actual } level)
            return DeliveryValidationResult.Invalid("validate_false", "json_parse_failed");
        var stem = LogicalPath.StemOf(fileName);
        if (!int.TryParse(stem, out int expected))
        {
            Log.W($"[LevelDelivery] 关卡文件 id 不一致: 文件名 {fileName}, 内部 levelId {actual}");
            return DeliveryValidationResult.Invalid("id_name_mismatch", $"expected={stem} actual={actual}");
        }
        var result = LevelDeliveryDataValidator.ValidateLevel(level, expected, supportedSpriteIds);
        if (result.IsValid && EscapeTest.FindStuckArrow(level) is { } stuck)
            result = LevelDeliveryDataValidationResult.Invalid("initialSegments", $"nobody can win: the arrow with its head at {stuck.points[0]} can never leave");
        if (result.IsValid)
            return DeliveryValidationResult.Valid;
        Log.W($"[LevelDelivery] 关卡数据非法: {fileName}, {result}");
        return DeliveryValidationResult.Invalid(result.FieldPath == "levelId" ? "id_name_mismatch" : "validate_false", result.ToString());
    }

    string? ReadDisk(string fileName) => _fileStore.TryGetCachedJson(fileName, json => ValidateLevelJson(json, fileName));

    LevelConfig? Keep(string fileName, string? json)
    {
        var level = json is null ? null : ParseLevelJson(json);
        if (level is not null)
            _memoryCache[fileName] = level;
        return level;
    }

    void Protect(string fileName, LevelConfig level)
    {
        _memoryCache[fileName] = level;
        _protectedPaths.Remove(fileName);
        if (_protectedPaths.Count == ProtectedPathCapacity)
        {
            _memoryCache.Remove(_protectedPaths[0]);
            _protectedPaths.RemoveAt(0);
        }
        _protectedPaths.Add(fileName);
    }
}
