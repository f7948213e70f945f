namespace Engine;

/// <summary>Nodes in their order. Enumerate it directly only where no callback runs; elsewhere what <see cref="Lend"/> gives.</summary>
sealed class NodeList
{
    List<Node> _nodes = [];
    bool _lent;

    public int Count => _nodes.Count;

    public Node this[int index] => _nodes[index];

    public List<Node>.Enumerator GetEnumerator() => _nodes.GetEnumerator();

    public int IndexOf(Node node) => _nodes.IndexOf(node);

    /// <summary>The nodes as they are now: a later change does not disturb a running enumeration.</summary>
    public IReadOnlyList<Node> Lend()
    {
        _lent = true;
        return _nodes;
    }

    public void Add(Node node) => Own().Add(node);

    public void Remove(Node node) => Own().Remove(node);

    /// <param name="index">Counted without the node itself; beyond the end means last.</param>
    public void Move(Node node, int index)
    {
        Remove(node);
        _nodes.Insert(Math.Clamp(index, 0, _nodes.Count), node);
    }

    /// <summary>The list to change: a fresh copy when the present one was lent.</summary>
    List<Node> Own()
    {
        if (_lent)
            _nodes = [.. _nodes];
        _lent = false;
        return _nodes;
    }
}
