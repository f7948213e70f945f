namespace QXGame;

public enum DeliveryDiagnosticKind
{
    /// <summary>A file was asked for, and came or didn't.</summary>
    Download,

    /// <summary>A file was no use.</summary>
    Corrupt,

    /// <summary>A configured source was replaced.</summary>
    Configuration,

    /// <summary>The second host had what the first one hadn't.</summary>
    Recovery,
}

/// <summary>What happened to a delivered file, for whoever reports it. Each kind sets its own part; the rest is empty.</summary>
public readonly record struct DeliveryDiagnostic(DeliveryDiagnosticKind Kind, string? RelativePath = null)
{
    public bool Success { get; init; }

    /// <summary>"cache", "remote" or, for a failure, "none".</summary>
    public string? Source { get; init; }

    public string? FailReason { get; init; }

    /// <summary>0 when no server answered.</summary>
    public long HttpCode { get; init; }

    /// <summary>"primary" or "fallback".</summary>
    public string? HostTier { get; init; }

    public string? Host { get; init; }

    public long ElapsedMs { get; init; }

    public int Bytes { get; init; }

    public bool CacheWriteFailed { get; init; }

    public string? CacheWriteStage { get; init; }

    public string? CacheWriteReason { get; init; }

    /// <summary>"cache" or "remote".</summary>
    public string? CorruptSource { get; init; }

    public string? CorruptReason { get; init; }

    /// <summary>"fetch_async", "ready_check" or "remote_decode".</summary>
    public string? CorruptSite { get; init; }

    /// <summary>What the bytes look like: "gzip", "qxj1", "plaintext" or "other".</summary>
    public string? Magic { get; init; }

    public int ByteLen { get; init; }

    public string? Detail { get; init; }

    public string? ConfigField { get; init; }

    public string? ConfigReason { get; init; }

    public string? ConfigAction { get; init; }

    public string? PrimaryFailReason { get; init; }

    public long PrimaryHttpCode { get; init; }
}
