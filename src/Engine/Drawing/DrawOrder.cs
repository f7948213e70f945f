namespace Engine;

/// <summary>Who shows what in which order. Worked out anew only after the scene's order or activity changed.</summary>
sealed class DrawOrder(Stage stage)
{
    /// <summary>A camera and what it shows, lowest first.</summary>
    public sealed record View(Camera Camera)
    {
        public List<Drawn> Things { get; } = [];
    }

    readonly record struct Entry(Drawn Drawn, Camera? Owner, int Layer, int Order, bool IsDeep, float Depth, int Index);

    /// <summary>What a canvas passes on to everything below it.</summary>
    readonly record struct Place(bool OnCanvas, Camera? Camera, int Layer, int Order);

    readonly List<Entry> entries = [];
    readonly List<Camera> cameras = [];
    readonly Dictionary<Camera, View> views = [];
    bool known;

    /// <summary>The active cameras, lowest first.</summary>
    public List<View> Views { get; } = [];

    public void Forget() => known = false;

    public void Refresh()
    {
        if (known && !DepthChanged())
            return;
        known = true;
        entries.Clear();
        cameras.Clear();
        Views.Clear();
        foreach (var root in stage.roots)
            Collect(root, default);
        entries.Sort(static (a, b) => Compare(a, b));
        cameras.Sort(static (a, b) => a.depth.CompareTo(b.depth));
        foreach (var camera in cameras)
            Views.Add(ViewOf(camera));
    }

    /// <summary>What a camera shows, or would show if it were active.</summary>
    public View ViewOf(Camera camera)
    {
        if (!views.TryGetValue(camera, out var view))
            views[camera] = view = new View(camera);
        view.Things.Clear();
        foreach (var entry in entries)
        {
            if (entry.Owner is null ? camera.layers.AsSpan().Contains(entry.Drawn.Node.Layer) : entry.Owner == camera)
                view.Things.Add(entry.Drawn);
        }
        return view;
    }

    void Collect(Node node, Place place)
    {
        if (!node.ActiveInHierarchy)
            return;
        foreach (var component in node.components)
        {
            if (component is Canvas canvas && component.IsActive)
                place = Below(canvas, place);
        }
        foreach (var component in node.components)
        {
            if (!component.IsActive || component.IsDead)
                continue;
            if (component is Drawn drawn)
                entries.Add(EntryOf(drawn, place));
            else if (component is Camera camera)
                cameras.Add(camera);
        }
        foreach (var child in node.children)
            Collect(child, place);
    }

    static Place Below(Canvas canvas, Place place)
    {
        if (place.OnCanvas && !canvas.overrideSorting)
            return place;
        return new Place(true, place.OnCanvas ? place.Camera : canvas.camera, SortingLayers.IndexOf(canvas.sortingLayer), canvas.sortingOrder);
    }

    Entry EntryOf(Drawn drawn, Place place)
    {
        if (drawn is not Renderer renderer)
            return new Entry(drawn, place.Camera, place.Layer, place.Order, false, 0, entries.Count);
        bool follows = place.OnCanvas && renderer.sortingLayer == SortingLayers.Default;
        int layer = follows ? place.Layer : SortingLayers.IndexOf(renderer.sortingLayer);
        int order = follows ? place.Order + renderer.sortingOrder : renderer.sortingOrder;
        return new Entry(drawn, place.Camera, layer, order, !place.OnCanvas, place.OnCanvas ? 0 : drawn.Node.Position.Z, entries.Count);
    }

    bool DepthChanged()
    {
        foreach (var entry in entries)
        {
            if (entry.IsDeep && entry.Depth != entry.Drawn.Node.Position.Z)
                return true;
        }
        return false;
    }

    /// <summary>The farther in depth, the earlier: cameras look along growing z.</summary>
    static int Compare(in Entry a, in Entry b)
    {
        int result = a.Layer.CompareTo(b.Layer);
        if (result == 0)
            result = a.Order.CompareTo(b.Order);
        if (result == 0)
            result = b.Depth.CompareTo(a.Depth);
        return result == 0 ? a.Index.CompareTo(b.Index) : result;
    }
}
