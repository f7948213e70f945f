using System.Reflection;

namespace Engine;

/// <summary>An authored tree of nodes and components, read from XML and instantiated any number of times.</summary>
public sealed class Template
{
    Template(string name) => Name = name;

    public string Name { get; }

    /// <summary>Makes the components of an assembly known to templates. Two of one name stop the start.</summary>
    public static void Register(Assembly assembly) => throw new NotImplementedException();

    /// <exception cref="AssetException">Names file, line and what was expected.</exception>
    public static Template Parse(string xml, string file) => throw new NotImplementedException();

    /// <summary>Makes a copy: all fields are set first, then active nodes wake, parents first, before this returns.</summary>
    public Node Instantiate(Node? parent = null, string? name = null) => throw new NotImplementedException();
}

/// <summary>Copies live trees.</summary>
static class Cloner
{
    public static Node Clone(Node original, Node? parent, string? name) => throw new NotImplementedException();
}
