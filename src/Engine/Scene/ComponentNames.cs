/*
 * Maps the bare class name of each top-level, concrete, non-generic component to its type, one
 * registered assembly after another. The engine's own assembly is registered before first use.
 */
using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace Engine;

/// <summary>The components that templates may name.</summary>
static class ComponentNames
{
    static readonly Lock _gate = new();
    static readonly HashSet<Assembly> _known = [];
    /// <summary>
    /// Readers take no lock: a published dictionary is never changed, only replaced.
    /// </summary>
    static volatile Dictionary<string, Type> _types = [];

    static ComponentNames() => Register(typeof(Component).Assembly);

    public static IEnumerable<string> All => _types.Keys;

    public static bool TryGet(string name, [NotNullWhen(true)] out Type? type) => _types.TryGetValue(name, out type);

    public static void Register(Assembly assembly)
    {
        lock (_gate)
        {
            if (_known.Contains(assembly))
                return;
            var all = new Dictionary<string, Type>(_types);
            foreach (var type in assembly.GetTypes())
            {
                if (type.IsNested || type.IsAbstract || type.IsGenericType || !type.IsSubclassOf(typeof(Component)))
                    continue;
                // Names lack the namespace, so A.Door and B.Door clash; the throw leaves the
                // published names and known assemblies as they were.
                if (!all.TryAdd(type.Name, type))
                    throw new InvalidOperationException($"Templates can't tell two components apart: {all[type.Name]} and {type}");
            }
            _types = all;
            _known.Add(assembly);
        }
    }
}
