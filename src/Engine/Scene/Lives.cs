namespace Engine;

/// <summary>Runs the callbacks of all components in their promised order, whatever the callbacks do to the scene.</summary>
sealed class Lives
{
    static readonly Dictionary<Type, (bool Update, bool Late)> _wants = [];

    readonly List<Component> _updating = [], _lateUpdating = [];
    readonly List<Node> _doomedNodes = [];
    readonly List<Component> _doomedComponents = [];
    List<Component> _starting = [], _nextStarting = [];

    /// <summary>Brings a whole tree to its new activity: first all flags, then the callbacks, parents first.</summary>
    /// <remarks>The flags may be right already: a callback may move a node away before its turn has come.</remarks>
    public void Switch(Node top, bool on)
    {
        if (top.ActiveInHierarchy != on)
            Mark(top, on);
        RefreshBelow(top);
    }

    /// <summary>Wakes, enables or disables a component so that it matches its own and its node's switches.</summary>
    public void Refresh(Component component)
    {
        var node = component.Node;
        if (node.ActiveInHierarchy && !component.awake && !component.IsDead)
        {
            component.awake = true;
            Run(component, static c => c.OnWake());
        }
        bool on = component.awake && component.Enabled && node.ActiveInHierarchy && !component.IsDead;
        if (on == component.takesPart)
            return;
        component.takesPart = on;
        node.stage.OrderChanged();
        if (on)
        {
            Enlist(component);
            Run(component, static c => c.OnEnable());
        }
        else
        {
            Run(component, static c => c.OnDisable());
        }
    }

    /// <summary>Starts what has not started yet, and what those starts brought, parents before children.</summary>
    public void Start()
    {
        while (_starting.Count > 0)
        {
            (_starting, _nextStarting) = (_nextStarting, _starting);
            foreach (var component in _nextStarting.Count == 1 ? _nextStarting : [.. _nextStarting.OrderBy(Depth)])
            {
                component.startQueued = false;
                if (!component.IsActive)
                    continue;
                component.started = true;
                Run(component, static c => c.OnStart());
            }
            _nextStarting.Clear();
        }
    }

    public void Update() => Visit(_updating, static c => c.OnUpdate(), static c => c.updateListed = false);

    public void LateUpdate() => Visit(_lateUpdating, static c => c.OnLateUpdate(), static c => c.lateListed = false);

    /// <summary>Calls every living, woken component below the roots, parents first.</summary>
    public static void Tell(IReadOnlyList<Node> nodes, Action<Component> call)
    {
        foreach (var node in nodes)
        {
            foreach (var component in node.components.ToArray())
            {
                if (component.awake && !component.IsDead)
                    Run(component, call);
            }
            Tell(node.Children, call);
        }
    }

    /// <summary>Calls one component. A failure is logged with its name and place.</summary>
    public static void Run(Component component, Action<Component> call)
    {
        try
        {
            call(component);
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure, $"{component.GetType().Name} on {component.Node}");
        }
    }

    public void Doom(Node node) => _doomedNodes.Add(node);

    public void Doom(Component component)
    {
        if (component.dead)
            return;
        component.dead = true;
        _doomedComponents.Add(component);
        component.Node.stage.OrderChanged();
    }

    /// <summary>Runs the last callbacks of everything that was destroyed since the frame before.</summary>
    public void Bury()
    {
        while (_doomedNodes.Count + _doomedComponents.Count > 0)
        {
            var (nodes, components) = (_doomedNodes.ToArray(), _doomedComponents.ToArray());
            _doomedNodes.Clear();
            _doomedComponents.Clear();
            foreach (var component in components)
                Bury(component);
            foreach (var node in nodes)
                Bury(node);
        }
    }

    /// <summary>Runs the last callbacks of a destroyed tree: all disables, then all destroys.</summary>
    public void Bury(Node top)
    {
        Mark(top, false);
        RefreshBelow(top);
        BuryBelow(top);
    }

    static void Bury(Component component)
    {
        component.Node.stage.Lives.Refresh(component);
        End(component);
        component.Node.components.Remove(component);
        if (component.Node.Rect == component)
            component.Node.Rect = null;
    }

    static void BuryBelow(Node node)
    {
        foreach (var component in node.components.ToArray())
            End(component);
        foreach (var child in node.Children)
            BuryBelow(child);
    }

    static void End(Component component)
    {
        component.dead = true;
        if (!component.awake)
            return;
        component.awake = false;
        Run(component, static c => c.OnDestroy());
    }

    static void Mark(Node node, bool on)
    {
        node.ActiveInHierarchy = on;
        foreach (var child in node.children)
        {
            if (child.ActiveInHierarchy != (on && child.Active))
                Mark(child, on && child.Active);
        }
    }

    void RefreshBelow(Node node)
    {
        for (int i = 0; i < node.components.Count; i++)
            Refresh(node.components[i]);
        foreach (var child in node.Children)
        {
            // A callback may just have switched off a child that still takes part.
            if (child.Active || !node.ActiveInHierarchy)
                RefreshBelow(child);
        }
    }

    void Enlist(Component component)
    {
        if (!component.started && !component.startQueued)
        {
            component.startQueued = true;
            _starting.Add(component);
        }
        var (update, late) = Wants(component.GetType());
        if (update && !component.updateListed)
        {
            component.updateListed = true;
            _updating.Add(component);
        }
        if (late && !component.lateListed)
        {
            component.lateListed = true;
            _lateUpdating.Add(component);
        }
    }

    static void Visit(List<Component> list, Action<Component> call, Action<Component> strike)
    {
        int count = list.Count, kept = 0;
        for (int i = 0; i < list.Count; i++)
        {
            var component = list[i];
            if (i < count && component.IsActive && component.started)
                Run(component, call);
            if (component.takesPart)
                list[kept++] = component;
            else
                strike(component);
        }
        list.RemoveRange(kept, list.Count - kept);
    }

    static int Depth(Component component)
    {
        int depth = 0;
        for (var node = component.Node.Parent; node is not null; node = node.Parent)
            depth++;
        return depth;
    }

    static (bool Update, bool Late) Wants(Type type)
    {
        if (!_wants.TryGetValue(type, out var wanted))
            _wants[type] = wanted = (Overrides(type, nameof(Component.OnUpdate)), Overrides(type, nameof(Component.OnLateUpdate)));
        return wanted;
    }

    static bool Overrides(Type type, string method) =>
        type.GetMethod(method, System.Reflection.BindingFlags.Instance | System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Public)!
            .DeclaringType != typeof(Component);
}
