/*
 * Holds a worked-out template as flat arrays and makes instances from them. Instantiate creates
 * the nodes, then the components, then sets fields through PlannedField, and only afterwards joins
 * components to nodes and the top to its parent. References are indexes into these arrays, so each
 * instance gets its own nodes and components.
 */
using System.Numerics;
using System.Reflection;

namespace Engine;

/// <summary>A value and the way to its field, which leads through records when it has several steps.</summary>
sealed record PlannedField(FieldInfo[] Way, PlannedValue Value)
{
    public void Set(object target, in PlannedParts parts) => Set(target, 0, Value.Make(parts));

    void Set(object target, int step, object? value)
    {
        var field = Way[step];
        if (step < Way.Length - 1)
        {
            // A missing record is created on the way. When the record is a struct, GetValue
            // returns a boxed copy, so the changed record must be written back below or the change
            // would be lost.
            var record = field.GetValue(target) ?? Activator.CreateInstance(field.FieldType)!;
            Set(record, step + 1, value);
            value = record;
        }
        field.SetValue(target, value);
    }
}

/// <param name="Parent">Index of the parent, which comes earlier; -1 for the top.</param>
sealed record PlannedNode(string Name, int Parent, bool Active, string? Layer, Vector3 Position, float Angle, Vector2 Scale);

/// <summary>
/// Node is an index into the plan's nodes. Fields are set in array order, so a later one overwrites
/// an earlier one.
/// </summary>
sealed record PlannedComponent(int Node, Type Type, PlannedField[] Fields);

/// <summary>A template worked out so far that making an instance only creates objects and sets fields.</summary>
sealed class TemplatePlan(PlannedNode[] nodes, PlannedComponent[] components)
{
    public string Name => nodes[0].Name;

    public Node Instantiate(Node? parent, string? name)
    {
        var stage = Stage.Current;
        var parts = new PlannedParts(new Node[nodes.Length], new Component[components.Length]);
        for (int i = 0; i < nodes.Length; i++)
            parts.Nodes[i] = Make(nodes[i], stage, parts.Nodes);
        // All components must exist before any field is set, since a field may refer to a
        // component later in the plan.
        for (int i = 0; i < components.Length; i++)
            parts.Components[i] = (Component)Activator.CreateInstance(components[i].Type)!;
        for (int i = 0; i < components.Length; i++)
        {
            foreach (var field in components[i].Fields)
                field.Set(parts.Components[i], parts);
        }
        // Components join their nodes with their fields already set.
        for (int i = 0; i < components.Length; i++)
            parts.Nodes[components[i].Node].Add(parts.Components[i]);
        var top = parts.Nodes[0];
        top.Name = name ?? top.Name;
        top.Attach(parent);
        return top;
    }

    static Node Make(PlannedNode plan, Stage stage, Node[] made)
    {
        var node = new Node(plan.Name, stage) { Active = plan.Active };
        node.Place(plan.Position, plan.Angle, plan.Scale);
        // The parent comes earlier in the plan, so it has already been made.
        if (plan.Parent >= 0)
            node.Attach(made[plan.Parent]);
        if (plan.Layer is not null)
            node.SetLayer(plan.Layer);
        return node;
    }
}
