namespace Pelko;

public enum AchievementRecordType
{
    /// <summary>Done at once.</summary>
    Single = 0,
    /// <summary>Done in steps up to a target.</summary>
    Incremental = 1,
}

/// <summary>What there is to achieve, and how the games platforms know it.</summary>
public sealed class Achievement
{
    readonly Dictionary<string, ServiceBinding> _bindings = [];

    /// <exception cref="ArgumentException">Without an id, a target or a binding.</exception>
    public Achievement(string id, AchievementRecordType type, int target, string title, string description, params IReadOnlyList<ServiceBinding> bindings)
    {
        ArgumentException.ThrowIfNullOrEmpty(id);
        ArgumentOutOfRangeException.ThrowIfLessThan(target, 1);
        ArgumentOutOfRangeException.ThrowIfZero(bindings.Count, nameof(bindings));
        Id = id;
        Type = type;
        Target = target;
        DefaultTitle = title;
        DefaultDescription = description;
        FirstBinding = bindings[0];
        foreach (var binding in bindings)
            _bindings[binding.ProviderId] = binding;
    }

    public string Id { get; }

    public AchievementRecordType Type { get; }

    public bool IsIncremental => Type == AchievementRecordType.Incremental;

    /// <summary>Steps needed, 1 for what is done at once.</summary>
    public int Target { get; }

    /// <summary>In English, for platforms and logs.</summary>
    public string DefaultTitle { get; }

    public string DefaultDescription { get; }

    /// <summary>The platform under whose name the progress is kept.</summary>
    public ServiceBinding FirstBinding { get; }

    /// <returns>Null for a platform that doesn't know the achievement.</returns>
    public ServiceBinding? FindBinding(string providerId) => _bindings.GetValueOrDefault(providerId);

    /// <summary>What it is worth there, 0 when that isn't said.</summary>
    public int GetPoints(string providerId) => FindBinding(providerId)?.Metadata.GetValueOrDefault("points") as int? ?? 0;

    public bool IsBindingVerified(string providerId) => FindBinding(providerId) is { IsVerified: true };

    /// <summary>Notes whether the platform knows the achievement. Without a binding nothing happens.</summary>
    public void SetBindingVerified(string providerId, bool isVerified)
    {
        if (FindBinding(providerId) is { } binding)
            _bindings[providerId] = binding with { IsVerified = isVerified };
    }
}
