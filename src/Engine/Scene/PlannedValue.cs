namespace Engine;

/// <summary>What a template writes into a field. Things that an instance may change are made anew for each.</summary>
abstract class PlannedValue
{
    public abstract object? Make(in PlannedParts parts);
}

/// <summary>The nodes and components of one instance, in the plan's order.</summary>
readonly record struct PlannedParts(Node[] Nodes, Component[] Components);

sealed class FixedValue(object? value) : PlannedValue
{
    public override object? Make(in PlannedParts parts) => value;
}

sealed class NodeValue(int index) : PlannedValue
{
    public override object Make(in PlannedParts parts) => parts.Nodes[index];
}

sealed class ComponentValue(int index) : PlannedValue
{
    public override object Make(in PlannedParts parts) => parts.Components[index];
}

sealed class ListValue(Type type, PlannedValue[] items) : PlannedValue
{
    public override object Make(in PlannedParts parts)
    {
        var list = AuthoredType.MakeList(type, items.Length);
        for (int i = 0; i < items.Length; i++)
            AuthoredType.Put(list, i, items[i].Make(parts));
        return list;
    }
}

sealed class RecordValue(Type type, PlannedField[] fields) : PlannedValue
{
    public override object Make(in PlannedParts parts)
    {
        var record = Activator.CreateInstance(type)!;
        foreach (var field in fields)
            field.Set(record, parts);
        return record;
    }
}
