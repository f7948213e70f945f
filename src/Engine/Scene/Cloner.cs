/*
 * Copies a node tree in passes, so that references inside the tree can point at the copies
 * whatever their order. The first pass builds all nodes and blank component twins and records each
 * original with its copy; the next fills the authored fields through that record. Then the twins
 * join their nodes, may take over further state in OnCloned, and the finished tree is attached,
 * which can wake it.
 */
using System.Collections;

namespace Engine;

/// <summary>Copies live trees: names, transforms, activity and the authored fields of all components.</summary>
sealed class Cloner
{
    readonly Dictionary<object, object> _copies = new(ReferenceEqualityComparer.Instance);
    readonly List<(Component From, Component To)> _components = [];

    public static Node Clone(Node original, Node? parent, string? name)
    {
        var cloner = new Cloner();
        var copy = cloner.CopyNode(original);
        copy.Name = name ?? original.Name;
        foreach (var (from, to) in cloner._components)
            cloner.CopyFields(from, to);
        // Adding comes after the fields because Add rebuilds a Rect at once; the tree is still
        // unattached, so nothing wakes.
        foreach (var (_, to) in cloner._components)
            to.Node.Add(to);
        foreach (var (from, to) in cloner._components)
            to.OnCloned(from);
        copy.Attach(parent);
        return copy;
    }

    Node CopyNode(Node original)
    {
        var copy = new Node(original.Name, original.stage) { Active = original.Active };
        copy.PlaceLike(original);
        copy.SetLayer(original.Layer);
        _copies[original] = copy;
        foreach (var component in original.components)
        {
            // A dead component gets no twin, so a field that refers to it keeps pointing at the
            // original.
            if (component.IsDead)
                continue;
            var twin = (Component)Activator.CreateInstance(component.GetType())!;
            twin.Node = copy;
            _copies[component] = twin;
            _components.Add((component, twin));
        }
        foreach (var child in original.children)
            CopyNode(child).Attach(copy);
        return copy;
    }

    void CopyFields(object from, object to)
    {
        foreach (var field in AuthoredType.Of(from.GetType()).Fields)
            field.SetValue(to, Copy(field.GetValue(from)));
    }

    /// <summary>Lists and plain records are copied with what they hold, nodes and components of the tree give way to their copies, all else is shared.</summary>
    object? Copy(object? value)
    {
        if (value is null or string || value.GetType().IsPrimitive)
            return value;
        if (_copies.TryGetValue(value, out var known))
            return known;
        var type = value.GetType();
        if (AuthoredType.ItemOf(type) is not null)
            return CopyList((IList)value, type);
        if (!AuthoredType.IsRecord(type) || !AuthoredType.Of(type).IsPlain)
            return value;
        var copy = Activator.CreateInstance(type)!;
        // Recorded before its fields are copied, so a record that refers back to itself finds this
        // copy instead of recursing without end.
        _copies[value] = copy;
        CopyFields(value, copy);
        return copy;
    }

    IList CopyList(IList list, Type type)
    {
        var copy = AuthoredType.MakeList(type, list.Count);
        _copies[list] = copy;
        for (int i = 0; i < list.Count; i++)
            AuthoredType.Put(copy, i, Copy(list[i]));
        return copy;
    }
}
