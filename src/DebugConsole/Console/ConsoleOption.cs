using System.Reflection;

namespace QXGame;

/// <summary>What a row of the workbench shows, changes or sets off.</summary>
public sealed class ConsoleOption
{
    public const string DefaultCategory = "Default";

    const BindingFlags PlainFailures = BindingFlags.DoNotWrapExceptions;

    readonly Func<object?>? _read;
    readonly Action<object?>? _write;

    /// <summary>A button.</summary>
    public ConsoleOption(QxDebugBase owner, string name, QxDebugOptionAttribute declared, Action run) =>
        (Owner, Name, Declared, Run) = (owner, name, declared, run);

    /// <summary>A text that is only shown.</summary>
    public ConsoleOption(QxDebugBase owner, string name, QxDebugOptionAttribute declared, Func<string> read) =>
        (Owner, Name, Declared, _read) = (owner, name, declared, read);

    ConsoleOption(QxDebugItemBase owner, PropertyInfo property, QxDebugOptionAttribute declared)
    {
        (Owner, Name, Declared) = (owner, property.Name, declared);
        _read = () => property.GetValue(owner, PlainFailures, null, null, null);
        if (property.PropertyType.IsByRef)
        {
            Type = property.PropertyType.GetElementType()!;
            var bind = typeof(ConsoleOption).GetMethod(nameof(WriteTo), BindingFlags.NonPublic | BindingFlags.Static)!.MakeGenericMethod(Type);
            _write = (Action<object?>)bind.Invoke(null, [property.GetMethod, owner])!;
        }
        else
        {
            Type = Nullable.GetUnderlyingType(property.PropertyType) ?? property.PropertyType;
            if (property.SetMethod is { IsPublic: true })
                _write = value => property.SetValue(owner, value, PlainFailures, null, null, null);
        }
    }

    delegate ref T Place<T>();

    public QxDebugBase Owner { get; }

    /// <summary>Of the member, and so of the row's node.</summary>
    public string Name { get; }

    public QxDebugOptionAttribute Declared { get; }

    /// <summary>Null for everything but a button.</summary>
    public Action? Run { get; }

    /// <summary>Of the property's value. Buttons and texts without a property have none.</summary>
    public Type? Type { get; }

    public bool CanWrite => _write is not null;

    /// <summary>Passes on what the member throws, like <see cref="Write"/>.</summary>
    public object? Read() => _read?.Invoke();

    public void Write(object? value)
    {
        _write?.Invoke(value);
        (Owner as QxDebugItemBase)?.OnWritten(Name);
    }

    /// <summary>All that a tab declares, in the order in which it is shown.</summary>
    public static IEnumerable<ConsoleOption> Of(QxDebugItemBase owner) =>
        owner.GetType().GetMembers()
            .Select(member => (member, declared: Attribute.GetCustomAttribute(member, typeof(QxDebugOptionAttribute)) as QxDebugOptionAttribute))
            .Where(static found => found.declared is { Hidden: false })
            .Select(found => found.member is PropertyInfo property
                ? new ConsoleOption(owner, property, found.declared!)
                : new ConsoleOption(owner, found.member.Name, found.declared!, ((MethodInfo)found.member).CreateDelegate<Action>(owner)))
            .OrderBy(static option => option.Declared.Category == DefaultCategory)
            .ThenBy(static option => option.Declared.Category, StringComparer.Ordinal)
            .ThenBy(static option => option.Declared.Sort);

    static Action<object?> WriteTo<T>(MethodInfo getter, object owner)
    {
        var place = getter.CreateDelegate<Place<T>>(owner);
        return value => place() = (T)value!;
    }
}
