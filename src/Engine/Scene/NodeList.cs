namespace Engine;

/// <summary>Nodes in their order. Enumerate it directly only where no callback runs; elsewhere what <see cref="Lend"/> gives.</summary>
sealed class NodeList
{
    List<Node> nodes = [];
    bool lent;

    public int Count => nodes.Count;

    public Node this[int index] => nodes[index];

    public List<Node>.Enumerator GetEnumerator() => nodes.GetEnumerator();

    public int IndexOf(Node node) => nodes.IndexOf(node);

    /// <summary>The nodes as they are now: a later change does not disturb a running enumeration.</summary>
    public IReadOnlyList<Node> Lend()
    {
        lent = true;
        return nodes;
    }

    public void Add(Node node) => Own().Add(node);

    public void Remove(Node node) => Own().Remove(node);

    /// <param name="index">Counted without the node itself; beyond the end means last.</param>
    public void Move(Node node, int index)
    {
        Remove(node);
        nodes.Insert(Math.Clamp(index, 0, nodes.Count), node);
    }

    /// <summary>The list to change: a fresh copy when the present one was lent.</summary>
    List<Node> Own()
    {
        if (lent)
            nodes = [.. nodes];
        lent = false;
        return nodes;
    }
}
