namespace Pelko;

public enum AchievementRecordType
{
    /// <summary>Done at once.</summary>
    Single = 0,
    /// <summary>Done in steps up to a target.</summary>
    Incremental = 1,
}

/// <summary>What there is to achieve.</summary>
/// <param name="GroupId">What it is given for. Achievements of one group follow each other.</param>
/// <param name="Target">Steps needed, 1 for what is done at once.</param>
/// <param name="DefaultTitle">In English, for platforms and logs, like the description.</param>
/// <param name="Bindings">How games platforms know it, at least one. Under the first one's name the progress is kept.</param>
public sealed record Achievement(
    string Id, string GroupId, AchievementRecordType Type, int Target, int Points, string DefaultTitle, string DefaultDescription,
    params IReadOnlyList<ServiceBinding> Bindings)
{
    public bool IsIncremental => Type == AchievementRecordType.Incremental;

    /// <returns>Null for a platform that doesn't know the achievement.</returns>
    public ServiceBinding? FindBinding(string providerId) => Bindings.FirstOrDefault(binding => binding.ProviderId == providerId);
}

/// <summary>How one games platform knows an achievement.</summary>
/// <param name="RemoteId">The achievement's id there.</param>
/// <param name="MetadataJson">What else was agreed with the platform.</param>
public sealed record ServiceBinding(string ProviderId, string RemoteId, string MetadataJson);
