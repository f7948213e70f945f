using System.Reflection;

namespace Engine;

/// <summary>An authored tree of nodes and components, read from XML and instantiated any number of times.</summary>
/// <remarks>
/// <para><c>&lt;Node name active layer position angle scale template&gt;</c> makes a node; every other element is a component,
/// named by its class. Attributes set authored fields, <c>a.b</c> reaches into a record. Texts are written plainly, colours
/// as #RRGGBB or #AARRGGBB, vectors as "1 2", lists as "1, 2, 3", assets by their address.</para>
/// <para>An element inside a component sets a record when it has the name of a field, and adds to a list when it has the name
/// of the list or of its items' class.</para>
/// <para><c>@a/b</c> is the node at that path below the top of the file in which it is written, or the component there that
/// fits the field; <c>@a/b:Image</c> names the component. <c>@</c> is the top itself, <c>@.</c> the own node and
/// <c>@./b</c> something below it.</para>
/// <para>With <c>template</c>, a node starts as a copy of another template. Children and components of the same name are
/// overridden, several of one name in their order; the rest is added. A list that is written again is replaced.</para>
/// </remarks>
public sealed class Template
{
    readonly TemplatePlan _plan;

    internal Template(TemplateSource source) => _plan = new TemplateBuilder(source).Build();

    /// <summary>The name of the top node.</summary>
    public string Name => _plan.Name;

    /// <summary>Makes the components of an assembly known to templates: those that are not nested in another class.</summary>
    /// <exception cref="InvalidOperationException">Two components have one name.</exception>
    public static void Register(Assembly assembly) => ComponentNames.Register(assembly);

    /// <exception cref="AssetException">Names file, line and what was expected.</exception>
    public static Template Parse(string xml, string file) => new(TemplateSource.Parse(xml, file));

    /// <summary>Makes a copy: all fields are set first, then active nodes wake, parents first, before this returns.</summary>
    public Node Instantiate(Node? parent = null, string? name = null) => _plan.Instantiate(parent, name);
}
