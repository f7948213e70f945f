namespace Engine;

/// <summary>
/// A named place in the scene with components, children and a transform. From <see cref="Destroy"/> on it is neither
/// updated, drawn, hit, laid out nor found; its last callbacks follow at the end of the frame.
/// </summary>
public sealed partial class Node
{
    static int _lastId;

    internal readonly Stage stage;
    internal readonly NodeList children = new();
    internal readonly List<Component> components = [];
    bool _attached;
    bool _active = true;

    /// <summary>Makes an active node, at the scene's root when no parent is given.</summary>
    public Node(string name = "Node", Node? parent = null) : this(name, Stage.Current)
    {
        Attach(parent);
    }

    /// <summary>Makes a node that hangs nowhere yet: nothing on it wakes before <see cref="Attach"/>.</summary>
    internal Node(string name, Stage stage)
    {
        Name = name;
        this.stage = stage;
        Id = Interlocked.Increment(ref _lastId);
    }

    public string Name { get; set; }

    /// <summary>Unique while the process lives.</summary>
    public int Id { get; }

    public Node? Parent { get; private set; }

    /// <summary>The children as they are now: a later change does not disturb a running enumeration.</summary>
    public IReadOnlyList<Node> Children => children.Lend();

    public IReadOnlyList<Component> Components => components;

    /// <summary>Own switch. A change runs the enable and disable callbacks below before it returns.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value)
                return;
            _active = value;
            Unsettle();
            if (_attached && Parent is not { ActiveInHierarchy: false })
                stage.Lives.Switch(this, value);
            stage.Invalidate();
        }
    }

    /// <summary>Active together with all its parents.</summary>
    public bool ActiveInHierarchy { get; internal set; }

    internal bool IsDead { get; private set; }

    /// <summary>The render layer that decides which cameras show this node.</summary>
    public string Layer { get; private set; } = RenderLayers.Default;

    /// <summary>Position among the siblings; 0 is drawn first.</summary>
    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            if (IsDead)
                return;
            Siblings.Move(this, value);
            Unsettle();
            stage.OrderChanged();
        }
    }

    /// <summary>Moves the node below another, or to the root for null, as the last child. Below a destroyed one it goes with it.</summary>
    /// <param name="keepWorld">Keeps the place in the world instead of the local values.</param>
    public void SetParent(Node? parent, bool keepWorld = false)
    {
        if (IsDead || (_attached && parent == Parent))
            return;
        if (IsAtOrAbove(parent))
            throw new InvalidOperationException($"'{Name}' can't hang below itself");
        var (place, angle, scale) = keepWorld ? (Position, Angle, WorldScale) : default;
        Siblings.Remove(this);
        Unsettle();
        Hang(parent);
        if (keepWorld)
            PlaceInWorld(place, angle, scale);
        FollowParent();
    }

    /// <summary>Moves the node and everything below it to a render layer.</summary>
    public void SetLayer(string layer)
    {
        Layer = layer;
        foreach (var child in children)
            child.SetLayer(layer);
        stage.OrderChanged();
    }

    /// <summary>The first component of the type, or null. Interfaces and base types count.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
        {
            if (component is T wanted && !component.dead)
                return wanted;
        }
        return null;
    }

    /// <summary>Adds a component; on an active node it has woken when this returns.</summary>
    public T Add<T>() where T : Component, new() => (T)Add(new T());

    internal Component Add(Component component)
    {
        component.Node = this;
        components.Add(component);
        if (component is Rect rect)
        {
            Rect = rect;
            rect.Rebuild();
        }
        if (_attached && ActiveInHierarchy)
            stage.Lives.Refresh(component);
        return component;
    }

    /// <summary>All components of a type on this node and below, parents first.</summary>
    public List<T> GetAll<T>(bool withInactive = true) where T : class
    {
        List<T> found = [];
        Collect(found, withInactive);
        return found;
    }

    /// <summary>The nearest component of a type on this node or above it, inactive ones included.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var node = this; node is not null; node = node.Parent)
        {
            if (node.Get<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>The node at a path such as "root/panel/title" below this one, inactive ones included, or null.</summary>
    public Node? Find(string path)
    {
        var node = this;
        foreach (var part in path.AsSpan().Split('/'))
        {
            node = node.FindChild(path.AsSpan(part));
            if (node is null)
                return null;
        }
        return node;
    }

    /// <summary>The component at a path below this node, or null.</summary>
    public T? Find<T>(string path) where T : class => Find(path)?.Get<T>();

    /// <summary>Marks the node and all below as gone; disable and destroy callbacks follow at the end of the frame.</summary>
    public void Destroy()
    {
        if (IsDead)
            return;
        Detach();
        stage.Lives.Doom(this);
    }

    /// <summary>Like <see cref="Destroy"/>, with all callbacks run before this returns.</summary>
    public void DestroyNow()
    {
        if (!IsDead)
            Detach();
        stage.Lives.Bury(this);
    }

    /// <summary>Copies the node with everything below, as it is now, under the same or another parent.</summary>
    /// <remarks>
    /// Components keep the values of their authored fields; listeners and private state stay behind, unless a component takes
    /// them over in <see cref="Component.OnCloned"/>. References inside the copied tree point to the copy's own nodes and components.
    /// </remarks>
    public Node Clone(Node? parent = null, string? name = null) => Cloner.Clone(this, parent ?? Parent, name);

    public override string ToString() => Parent is null ? Name : $"{Parent}/{Name}";

    /// <summary>Whether the other node is this one or lies below it.</summary>
    internal bool IsAtOrAbove(Node? other)
    {
        while (other is not null && other != this)
            other = other.Parent;
        return other is not null;
    }

    /// <summary>Hangs a new node below another, or at the root for null, and wakes it if it is active there.</summary>
    internal void Attach(Node? parent)
    {
        Hang(parent);
        FollowParent();
    }

    void Hang(Node? parent)
    {
        Parent = parent;
        Siblings.Add(this);
        SetAttached(parent is null || parent._attached);
        MarkMoved();
        Unsettle();
        stage.OrderChanged();
    }

    /// <summary>Wakes, enables, disables or ends what hangs here, as its new parent demands.</summary>
    void FollowParent()
    {
        if (Parent is { IsDead: true })
        {
            MarkDead();
            stage.Lives.Doom(this);
        }
        if (_attached || ActiveInHierarchy)
            stage.Lives.Switch(this, _attached && _active && !IsDead && Parent is not { ActiveInHierarchy: false });
    }

    void SetAttached(bool value)
    {
        if (_attached == value)
            return;
        _attached = value;
        foreach (var child in children)
            child.SetAttached(value);
    }

    void Detach()
    {
        Siblings.Remove(this);
        MarkDead();
        Unsettle();
        stage.OrderChanged();
    }

    /// <summary>Notes that this node came, went or changed places among its siblings: a layout above must work anew.</summary>
    void Unsettle()
    {
        Rect?.ForgetSize();
        Parent?.Rect?.ForgetContent();
    }

    void MarkDead()
    {
        IsDead = true;
        foreach (var child in children)
            child.MarkDead();
    }

    Node? FindChild(ReadOnlySpan<char> name)
    {
        foreach (var child in children)
        {
            if (name.SequenceEqual(child.Name))
                return child;
        }
        return null;
    }

    void Collect<T>(List<T> found, bool withInactive) where T : class
    {
        if (!withInactive && !ActiveInHierarchy)
            return;
        foreach (var component in components)
        {
            if (component is T wanted && !component.dead)
                found.Add(wanted);
        }
        foreach (var child in children)
            child.Collect(found, withInactive);
    }

    NodeList Siblings => Parent is null ? stage.TopNodes : Parent.children;
}
