using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>The fields of a component, record or settings class that files may set.</summary>
sealed class AuthoredType
{
    const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly ConcurrentDictionary<Type, AuthoredType> _known = new();

    readonly Dictionary<string, FieldInfo> _fields = [];

    readonly Type _type;
    FieldInfo[]? _needed;

    AuthoredType(Type type)
    {
        _type = type;
        IsPlain = true;
        for (var part = type; part is not null && part != typeof(object); part = part.BaseType)
        {
            foreach (var field in part.GetFields(Own))
            {
                if (IsAuthored(field))
                    _fields.TryAdd(field.Name, field);
                else
                    IsPlain = false;
            }
        }
        Fields = [.. _fields.Values];
        Placed = [.. Fields.Where(static field => field.IsDefined(typeof(AtAttribute)))];
    }

    public string Name => _type.Name;

    public IEnumerable<string> Names => _fields.Keys;

    public FieldInfo[] Fields { get; }

    /// <summary>Whether the authored fields are all that an object of this type holds.</summary>
    public bool IsPlain { get; }

    /// <summary>The fields that code declares as never null and leaves empty.</summary>
    public FieldInfo[] Needed => _needed ??= FindNeeded();

    /// <summary>The fields with a place of their own, which <see cref="AtAttribute"/> tells.</summary>
    public FieldInfo[] Placed { get; }

    public FieldInfo? this[string name] => _fields.GetValueOrDefault(name);

    public static AuthoredType Of(Type type) => _known.GetOrAdd(type, static type => new AuthoredType(type));

    /// <summary>The list field whose items are of the class with this name, or null.</summary>
    public FieldInfo? ListOf(string itemName) => Array.Find(Fields, field => ItemOf(field.FieldType)?.Name == itemName);

    /// <summary>What a list or array holds, or null for other types.</summary>
    public static Type? ItemOf(Type type)
    {
        if (type.IsSZArray)
            return type.GetElementType();
        return type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0] : null;
    }

    /// <summary>An array of this length, or an empty list, to be filled by <see cref="Put"/>.</summary>
    public static IList MakeList(Type type, int count) =>
        type.IsSZArray ? Array.CreateInstance(type.GetElementType()!, count) : (IList)Activator.CreateInstance(type)!;

    /// <summary>Sets the items one after the other.</summary>
    public static void Put(IList list, int index, object? item)
    {
        if (list.IsFixedSize)
            list[index] = item;
        else
            list.Add(item);
    }

    /// <summary>Whether files describe the type field by field, and each owner has an object of its own.</summary>
    public static bool IsRecord(Type type) =>
        !type.IsAbstract && !type.IsPrimitive && !type.IsEnum && type != typeof(string) && type != typeof(object)
        && type.Namespace?.StartsWith("System", StringComparison.Ordinal) != true
        && !typeof(Delegate).IsAssignableFrom(type) && !typeof(Component).IsAssignableFrom(type) && type != typeof(Node)
        && !AssetReaders.IsAsset(type) && type.GetMethod("Parse", [typeof(string)]) is null
        && (type.IsValueType || type.GetConstructor(Type.EmptyTypes) is not null);

    static bool IsAuthored(FieldInfo field) =>
        !field.IsInitOnly && !field.IsDefined(typeof(System.Text.Json.Serialization.JsonIgnoreAttribute))
        && (field.IsPublic || field.IsDefined(typeof(AuthoredAttribute)));

    FieldInfo[] FindNeeded()
    {
        if (_type.IsValueType || _type.IsAbstract || _type.GetConstructor(Type.EmptyTypes) is null)
            return [];
        var sample = Activator.CreateInstance(_type);
        var nullability = new NullabilityInfoContext();
        return [.. Fields.Where(field =>
            !field.FieldType.IsValueType && !field.IsDefined(typeof(OptionalAttribute)) && field.GetValue(sample) is null
            && nullability.Create(field).WriteState == NullabilityState.NotNull)];
    }
}
