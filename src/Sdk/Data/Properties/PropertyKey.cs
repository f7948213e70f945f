using System.Collections.Concurrent;

namespace Pelko;

public enum PropertyUsage
{
    General = 0,
    Setting = 1,
}

/// <summary>Whether a value belongs to the player or to the device.</summary>
public enum PropertyScope
{
    Isolation = 0,
    Device = 1,
}

/// <summary>The identity of one stored value. The same group and name always give the same object.</summary>
public sealed class PropertyKey : IEquatable<PropertyKey>
{
    public const string DefaultGroup = "pelko";

    static readonly ConcurrentDictionary<string, PropertyKey> KeySet = new();

    PropertyKey(string key, string name, string tag, string group, PropertyUsage usage, PropertyScope scope, bool sync)
    {
        Key = key;
        Name = name;
        Tag = tag;
        Group = group;
        Usage = usage;
        Scope = scope;
        Sync = sync;
    }

    public string Name { get; }

    public string Group { get; }

    /// <summary>A free label by which keys are selected or removed together.</summary>
    public string Tag { get; }

    public PropertyUsage Usage { get; }

    /// <summary>What the value is stored under: group, "@", name.</summary>
    public string Key { get; }

    public PropertyScope Scope { get; }

    public bool Sync { get; private set; }

    public bool IsDeviceSharedProperty => Scope == PropertyScope.Device;

    public bool IsSyncProperty => Sync;

    public static PropertyKey General(string name, string tag = "", string group = DefaultGroup, bool sync = false) =>
        Create(name, tag, group, PropertyUsage.General, PropertyScope.Isolation, sync);

    public static PropertyKey Setting(string name, string tag = "", string group = DefaultGroup, bool sync = false) =>
        Create(name, tag, group, PropertyUsage.Setting, PropertyScope.Isolation, sync);

    public static PropertyKey DeviceScopeGeneral(string name, string tag = "", string group = DefaultGroup, bool sync = false) =>
        Create(name, tag, group, PropertyUsage.General, PropertyScope.Device, sync);

    public static PropertyKey DeviceScopeSetting(string name, string tag = "", string group = DefaultGroup, bool sync = false) =>
        Create(name, tag, group, PropertyUsage.Setting, PropertyScope.Device, sync);

    /// <summary>The first key made for a group and name stands, whatever later calls say about usage and scope.</summary>
    public static PropertyKey Create(string name, string tag, string group, PropertyUsage usage, PropertyScope scope, bool sync)
    {
        string text = group + "@" + name;
        var made = new PropertyKey(text, name, tag, group, usage, scope, sync);
        var key = KeySet.GetOrAdd(text, made);
        if (key == made)
            return key;
        if (key.Scope != scope || key.Usage != usage)
            Log.W($"Key {name} already exists with different scope or usage", nameof(PropertyKey));
        key.Sync |= sync;
        return key;
    }

    /// <summary>The key of a stored row.</summary>
    public static PropertyKey From(PropertyEntity entity)
    {
        string name = entity.Key.StartsWith(entity.Group + "@", StringComparison.Ordinal) ? entity.Key[(entity.Group.Length + 1)..] : entity.Key;
        return Create(name, entity.Tag, entity.Group, (PropertyUsage)entity.Usage, (PropertyScope)entity.Scope, false);
    }

    public bool Equals(PropertyKey? other) => other is not null && Key == other.Key;

    public override bool Equals(object? obj) => Equals(obj as PropertyKey);

    public override int GetHashCode() => Key.GetHashCode();

    public override string ToString() => Key;
}
