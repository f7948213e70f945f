using Engine;

namespace Pelko;

/// <summary>How one games platform knows an achievement.</summary>
public sealed record ServiceBinding
{
    /// <param name="metadata">What else the platform is told, by name.</param>
    /// <exception cref="ArgumentException">The platform or the achievement's id there is missing.</exception>
    public ServiceBinding(string providerId, string remoteId, IReadOnlyDictionary<string, object?>? metadata = null)
    {
        ArgumentException.ThrowIfNullOrEmpty(providerId);
        ArgumentException.ThrowIfNullOrEmpty(remoteId);
        ProviderId = providerId;
        RemoteId = remoteId;
        Metadata = metadata ?? new Dictionary<string, object?>();
        MetadataJson = Json.Write(Metadata);
    }

    public string ProviderId { get; }

    public string RemoteId { get; }

    public IReadOnlyDictionary<string, object?> Metadata { get; }

    public string MetadataJson { get; }

    /// <summary>Whether the platform has confirmed that it knows the achievement.</summary>
    public bool IsVerified { get; init; }
}
