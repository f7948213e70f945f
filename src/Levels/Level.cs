using System.Globalization;

namespace Levels;

/// <summary>Which level to play and where it comes from: a numbered asset, a loop level's own asset, or memory.</summary>
public sealed class Level
{
    public const int FalseStaticId = -1;

    /// <summary>Stands in a loop level's place until one is picked.</summary>
    public const string DefaultLoopId = "Loop";

    public const string DefaultAssetPrefix = "level_";
    public const string RuntimeAssetPrefix = "preview_level_";

    /// <summary>-1 for a loop level.</summary>
    public int StaticId { get; }

    public bool IsLoop { get; }
    public string? AssetPrefix { get; }

    /// <summary>The asset address of a loop level, else empty.</summary>
    public string LoopId { get; private set; } = "";

    /// <summary>The level itself when it is held in memory.</summary>
    public LevelConfig? RuntimeConfig { get; }

    public bool IsRuntime => RuntimeConfig != null;

    public string LevelName => IsLoop ? LoopId : StaticId.ToString(CultureInfo.InvariantCulture);

    public Level(int staticId, string? assetPrefix = null)
    {
        StaticId = staticId;
        AssetPrefix = string.IsNullOrEmpty(assetPrefix) ? DefaultAssetPrefix : assetPrefix;
    }

    /// <summary>Keeps the given level, not a copy.</summary>
    public Level(LevelConfig runtimeConfig)
    {
        ArgumentNullException.ThrowIfNull(runtimeConfig);
        if (runtimeConfig.levelId <= 0)
            throw new ArgumentException("Runtime level id must be positive", nameof(runtimeConfig));
        StaticId = runtimeConfig.levelId;
        AssetPrefix = RuntimeAssetPrefix;
        RuntimeConfig = runtimeConfig;
    }

    public Level(string loopId)
    {
        StaticId = FalseStaticId;
        LoopId = loopId;
        IsLoop = true;
    }

    public void SetLoopId(string loopId) => LoopId = loopId;

    public string GetAssetAddress() => IsLoop ? LoopId : AssetPrefix + LevelName;
}
