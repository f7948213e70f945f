using Levels;

namespace QXGame;

/// <summary>Where a <see cref="JsonFileStore"/> gets its files, and where it keeps them.</summary>
public sealed class JsonStoreConfig
{
    /// <summary>Null where this copy of the game has no keys: nothing is read or fetched then.</summary>
    public LevelDeliveryCodec? Codec { get; init; }

    /// <summary>The root that is asked first; blank for none.</summary>
    public string? BaseUrl { get; init; }

    /// <summary>The root that is asked when the first one doesn't serve; blank for none.</summary>
    public string? FallbackBaseUrl { get; init; }

    /// <summary>Below the player's folder.</summary>
    public string CacheFolder { get; init; } = "LevelJson";

    /// <summary>Of one attempt.</summary>
    public int TimeoutSeconds { get; init; } = 10;

    /// <summary>After the first attempt, for each host.</summary>
    public int RetryCount { get; init; } = 2;

    /// <summary>Hears on the main thread what happened to files.</summary>
    public Action<DeliveryDiagnostic>? OnDiagnostic { get; init; }
}
