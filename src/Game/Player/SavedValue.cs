using System.Reflection;
using Pelko;

namespace QXGame;

/// <summary>The way of one property to the store and back, found once, so that play needs no reflection.</summary>
/// <param name="Save">Writes what the store doesn't hold already, and says whether it did.</param>
sealed record SavedValue(PropertyKey Key, Action Load, Func<bool> Save)
{
    static PelkoProperty Store => PelkoProperty.Instance;

    public static IEnumerable<SavedValue> Of(Progress progress) =>
        from property in progress.GetType().GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
        let saved = property.GetCustomAttribute<SavedAttribute>()
        where saved is not null
        select Of(progress, property, PropertyKey.General(saved.Key));

    static SavedValue Of(Progress progress, PropertyInfo property, PropertyKey key)
    {
        return Type.GetTypeCode(property.PropertyType) switch
        {
            TypeCode.Int32 => Make<int>(first => Store.GetInt(key, first), value => Store.SetIntIfChanged(key, value)),
            TypeCode.Int64 => Make<long>(first => Store.GetLongProperty(key, first), value => Store.SetLongIfChanged(key, value)),
            TypeCode.Boolean => Make<bool>(first => Store.GetBool(key, first), value => Store.SetStringIfChanged(key, PropertyText.From(value))),
            TypeCode.String => Make<string>(first => Store.GetString(key, first), value => Store.SetStringIfChanged(key, value)),
            _ when property.PropertyType == typeof(List<int>) => Make<List<int>>(
                _ => Store.GetIntListProperty(key), value => Store.SetIntListPropertyIfChanged(key, value)),
            _ => throw new NotSupportedException($"{property.DeclaringType}.{property.Name}: a {property.PropertyType.Name} can't be saved"),
        };

        SavedValue Make<T>(Func<T, T> load, Func<T, bool> save)
        {
            var get = property.GetMethod!.CreateDelegate<Func<T>>(progress);
            var set = property.SetMethod!.CreateDelegate<Action<T>>(progress);
            T first = get();
            return new(key, () => set(load(first)), () => save(get()));
        }
    }
}
