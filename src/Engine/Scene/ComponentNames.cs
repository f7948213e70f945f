using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace Engine;

/// <summary>The components that templates may name.</summary>
static class ComponentNames
{
    static readonly Lock gate = new();
    static readonly HashSet<Assembly> known = [];
    static volatile Dictionary<string, Type> types = [];

    static ComponentNames() => Register(typeof(Component).Assembly);

    public static IEnumerable<string> All => types.Keys;

    public static bool TryGet(string name, [NotNullWhen(true)] out Type? type) => types.TryGetValue(name, out type);

    public static void Register(Assembly assembly)
    {
        lock (gate)
        {
            if (known.Contains(assembly))
                return;
            var all = new Dictionary<string, Type>(types);
            foreach (var type in assembly.GetTypes())
            {
                if (type.IsNested || type.IsAbstract || type.IsGenericType || !type.IsSubclassOf(typeof(Component)))
                    continue;
                if (!all.TryAdd(type.Name, type))
                    throw new InvalidOperationException($"Templates can't tell two components apart: {all[type.Name]} and {type}");
            }
            types = all;
            known.Add(assembly);
        }
    }
}
