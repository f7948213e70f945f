/*
 * Turns the merged element tree of a source into a TemplatePlan in two passes. Visit walks the
 * tree depth first, plans the nodes and collects the components with the spot they sit on. Build
 * plans component fields only after that, because a reference may lead to a node or component
 * written further down. PlanFields, ReadElement and ReadValue call one another down through
 * records and lists until they reach plain values or references. Lost references are gathered in
 * _lost and thrown together at the end; other faults throw at once. A second Build on one instance
 * would append to the lists of the first.
 */
using System.Numerics;
using System.Reflection;

namespace Engine;

/// <summary>Works a template's source out into a plan and reports everything in it that is unknown, missing or of the wrong form.</summary>
sealed class TemplateBuilder(TemplateSource source)
{
    /// <summary>
    /// Serves the hint for a misspelt attribute. It lists "template" although Plan has no case for
    /// it, because inclusion takes that attribute off beforehand.
    /// </summary>
    static readonly string[] _nodeAttributes = ["name", "template", "active", "layer", "position", "angle", "scale"];

    /// <param name="FirstComponent">Index of its first component in the plan; the others follow.</param>
    sealed record Spot(int Index, Spot? Parent, SourceElement Element, int FirstComponent)
    {
        /// <summary>
        /// Visit fills this while it descends, so it is complete only after the first pass; Follow
        /// searches it.
        /// </summary>
        public List<Spot> Children { get; } = [];

        /// <summary>
        /// A node without a name is called "Node", in the plan as well as in paths that lead to it.
        /// </summary>
        public string Name => Element["name"] ?? "Node";
    }

    /// <summary>
    /// Positions in this list and the next become the indexes that NodeValue and ComponentValue
    /// carry, so neither may be reordered once Visit has run.
    /// </summary>
    readonly List<PlannedNode> _nodes = [];
    readonly List<(Spot Spot, Type Type, SourceElement Element)> _components = [];
    readonly HashSet<string> _lost = [];

    public TemplatePlan Build()
    {
        Visit(source.Top, null, null);
        // The components are planned while this array is built, not later, so _lost is complete
        // when the next line looks at it.
        var plan = new TemplatePlan([.. _nodes], [.. _components.Select(Plan)]);
        return _lost.Count == 0 ? plan : throw new AssetException(string.Join('\n', _lost));
    }

    void Visit(SourceElement element, Spot? parent, string? layer)
    {
        if (element.Text.Length > 0)
            throw element.Place.Fault($"a node holds elements, not the text '{element.Text}'");
        // Checked before adding, so exactly the permitted number still passes.
        if (_nodes.Count == AssetLimits.TemplateNodes)
            throw element.Place.Fault($"a template has at most {AssetLimits.TemplateNodes} nodes");
        var spot = new Spot(_nodes.Count, parent, element, _components.Count);
        parent?.Children.Add(spot);
        // A layer holds for the nodes below until one of them names its own; it stays null where
        // none is named from the top down.
        layer = element["layer"] ?? layer;
        _nodes.Add(Plan(spot, layer));
        // All components of a node are added before any child node is visited, which keeps them
        // side by side in _components. With Image, a child node holding Text, then Button, the
        // order is Image, Button, Text. FindPart relies on this when it stops at the first
        // component of another spot.
        foreach (var child in element.Children)
        {
            if (child.IsNode)
                continue;
            if (!ComponentNames.TryGet(child.Name, out var type))
                throw child.Place.Fault($"there is no component '{child.Name}'{NearMatch.Hint(child.Name, ComponentNames.All)}");
            _components.Add((spot, type, child));
        }
        foreach (var child in element.Children)
        {
            if (child.IsNode)
                Visit(child, spot, layer);
        }
    }

    static PlannedNode Plan(Spot spot, string? layer)
    {
        var (active, position, angle, scale) = (true, Vector3.Zero, 0f, Vector2.One);
        foreach (var attribute in spot.Element.Attributes)
        {
            switch (attribute.Name)
            {
                // Follow splits paths at '/' and skips empty steps, so no path could reach a node
                // with such a name.
                case "name" when attribute.Value.Length == 0 || attribute.Value.Contains('/'):
                    throw attribute.Place.Fault("a node's name is not empty and has no '/'");
                case "name" or "layer":
                    break;
                case "active":
                    active = Read<bool>(attribute);
                    break;
                case "position" when spot.Element.Children.Any(static child => child.Name == nameof(Rect)):
                    throw attribute.Place.Fault("a node with a <Rect> is placed by the Rect's own position");
                case "position":
                    position = Read<Vector3>(attribute);
                    break;
                case "angle":
                    angle = Read<float>(attribute);
                    break;
                case "scale":
                    scale = Read<Vector2>(attribute);
                    break;
                default:
                    throw attribute.Place.Fault($"a node has no attribute '{attribute.Name}'{NearMatch.Hint(attribute.Name, _nodeAttributes)}");
            }
        }
        return new PlannedNode(spot.Name, spot.Parent?.Index ?? -1, active, layer, position, angle, scale);
    }

    static T Read<T>(SourceAttribute attribute) => (T)AuthoredText.Read(attribute.Value, typeof(T), attribute.Place)!;

    PlannedComponent Plan((Spot Spot, Type Type, SourceElement Element) component)
    {
        var (spot, type, element) = component;
        return new PlannedComponent(spot.Index, type, PlanFields(type, element, spot));
    }

    PlannedField[] PlanFields(Type type, SourceElement element, Spot spot)
    {
        var authored = AuthoredType.Of(type);
        if (element.Text.Length > 0)
            throw element.Place.Fault($"<{element.Name}> takes attributes and elements, not the text '{element.Text}'");
        List<PlannedField> fields = [];
        foreach (var attribute in element.Attributes)
        {
            var way = FindWay(type, attribute);
            // A null value leaves the field out: it keeps what the constructor gave it and counts
            // as not written in the checks below.
            if (PlanValue(way[^1], attribute, spot) is { } value)
                fields.Add(new PlannedField(way, value));
        }
        // Grouped by the field found, not by element name, so elements named after the list and
        // others named after its item class end up in one list, in written order.
        foreach (var group in element.Children.GroupBy(child => FindField(authored, child)))
            fields.Add(new PlannedField([group.Key], ReadElements(group.Key, [.. group], spot)));
        // A field with an AtAttribute falls back on the attribute's reference when nothing was
        // written for it. The element's place decides where that path begins; for an overridden
        // element this is the file that wrote it last.
        foreach (var placed in authored.Placed)
        {
            if (!fields.Exists(field => field.Way[0] == placed))
                fields.Add(new PlannedField([placed], ReadValue(placed.GetCustomAttribute<AtAttribute>()!.Reference, placed.FieldType, element.Place, spot)));
        }
        // Runs last, so that a fallback reference also meets the need. Only the first step of a
        // way is compared: writing "a.b" is enough for a needed field "a".
        foreach (var needed in authored.Needed)
        {
            if (!fields.Exists(field => field.Way[0] == needed))
                throw element.Place.Fault($"<{element.Name}> needs '{needed.Name}' ({AuthoredText.Describe(needed.FieldType)})");
        }
        return [.. fields];
    }

    /// <returns>Null for an optional asset that can't be had; the log says why, and the page comes without it.</returns>
    PlannedValue? PlanValue(FieldInfo field, SourceAttribute attribute, Spot spot)
    {
        try
        {
            // Only a missing asset in an optional field is forgiven, and only while
            // Package.MakesDo is true; in all other cases the fault passes through.
            return ReadValue(attribute.Value, field.FieldType, attribute.Place, spot);
        }
        catch (AssetException fault) when (Package.MakesDo && AssetReaders.IsAsset(field.FieldType) && field.IsDefined(typeof(OptionalAttribute)))
        {
            EngineLog.Error(fault.Message);
            return null;
        }
    }

    static FieldInfo[] FindWay(Type type, SourceAttribute attribute)
    {
        // For "a.b", way[0] is field a of the given type and way[1] is field b of a's type, since
        // the type moves on with each step.
        var names = attribute.Name.Split('.');
        var way = new FieldInfo[names.Length];
        for (int i = 0; i < names.Length; i++)
        {
            var authored = AuthoredType.Of(type);
            way[i] = authored[names[i]]
                ?? throw attribute.Place.Fault($"{type.Name} has no authored field '{names[i]}'{NearMatch.Hint(names[i], authored.Names)}");
            type = way[i].FieldType;
        }
        return way;
    }

    /// <summary>
    /// A field of that name goes before a list whose items have that name.
    /// </summary>
    static FieldInfo FindField(AuthoredType authored, SourceElement child) =>
        authored[child.Name]
        ?? authored.ListOf(child.Name)
        ?? throw child.Place.Fault($"{authored.Name} has neither a field nor a list of '{child.Name}'{NearMatch.Hint(child.Name, authored.Names)}");

    PlannedValue ReadElements(FieldInfo field, SourceElement[] elements, Spot spot)
    {
        // Each element becomes one item, so even a single element makes a list; any other field
        // takes exactly one.
        if (AuthoredType.ItemOf(field.FieldType) is { } item)
            return new ListValue(field.FieldType, [.. elements.Select(element => ReadElement(item, element, spot))]);
        if (elements.Length > 1)
            throw elements[1].Place.Fault($"'{field.Name}' is written twice");
        return ReadElement(field.FieldType, elements[0], spot);
    }

    PlannedValue ReadElement(Type type, SourceElement element, Spot spot)
    {
        // Text alone is read like an attribute value. An element with nothing in it goes on, and
        // gives a record with its initial values or a fault for other types.
        if (element.Text.Length > 0 && element.Attributes.Count + element.Children.Count == 0)
            return ReadValue(element.Text, type, element.Place, spot);
        if (!AuthoredType.IsRecord(type))
            throw element.Place.Fault($"<{element.Name}> holds {AuthoredText.Describe(type)} as its text");
        return new RecordValue(type, PlanFields(type, element, spot));
    }

    PlannedValue ReadValue(string text, Type type, Place place, Spot spot)
    {
        if (AuthoredType.ItemOf(type) is { } item)
        {
            // Empty items are dropped: "1, 2,, 3" gives three items, and an empty text gives an
            // empty list rather than null.
            var parts = text.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
            return new ListValue(type, [.. parts.Select(part => ReadValue(part, item, place, spot))]);
        }
        bool takesObjects = type == typeof(Node) || type == typeof(object) || type.IsInterface || typeof(Component).IsAssignableFrom(type);
        // Read once during planning, so all instances receive this same value.
        if (!takesObjects)
            return new FixedValue(AuthoredText.Read(text, type, place));
        // For nodes and components, an empty text clears the field.
        if (text.Length == 0)
            return new FixedValue(null);
        return text[0] == '@' ? Refer(text, type, place, spot) : throw place.Fault($"'{text}' should be {AuthoredText.Describe(type)}");
    }

    /// <summary>Notes a reference that leads nowhere and goes on, so that all of these are reported together, and each lost node once.</summary>
    PlannedValue Refer(string text, Type type, Place place, Spot spot)
    {
        try
        {
            return FindPart(text, type, place, spot);
        }
        catch (AssetException fault)
        {
            _lost.Add(fault.Message);
            // The null only lets planning continue; it reaches no instance, because Build throws
            // once _lost holds a message.
            return new FixedValue(null);
        }
    }

    PlannedValue FindPart(string text, Type type, Place place, Spot spot)
    {
        var parts = text[1..].Split(':');
        var found = Follow(parts[0], place, spot);
        string? wanted = parts.Length > 1 ? parts[1] : null;
        if (wanted is null && (type == typeof(Node) || type == typeof(object)))
            return new NodeValue(found.Index);
        // The first fitting component in written order wins, and the search ends where the
        // components of another node begin.
        for (int i = found.FirstComponent; i < _components.Count && _components[i].Spot == found; i++)
        {
            if (type.IsAssignableFrom(_components[i].Type) && (wanted is null || wanted == _components[i].Type.Name))
                return new ComponentValue(i);
        }
        throw place.Fault($"'{text}' has no component {wanted ?? type.Name}");
    }

    static Spot Follow(string path, Place place, Spot spot)
    {
        // Only "." and paths starting with "./" begin at the own node. The rest begin at the top
        // of the file in which the reference is written, which may be an included one.
        var at = path is ['.'] or ['.', '/', ..] ? spot : TopOf(place.Source, spot);
        foreach (var part in path.AsSpan().Split('/'))
        {
            var name = path[part];
            if (name is "" or ".")
                continue;
            at = at.Children.Find(child => child.Name == name)
                ?? throw place.Fault($"'@{path[..part.End]}': '{at.Name}' has no child '{name}'{NearMatch.Hint(name, at.Children.Select(static child => child.Name))}");
        }
        return at;
    }

    /// <summary>The nearest node at or above the spot that is the top of a source: where its paths begin.</summary>
    static Spot TopOf(TemplateSource source, Spot spot)
    {
        // Parse puts each source into the Tops of its top element and merging keeps them, so the
        // climb from anything written in that source ends there before Parent is null.
        while (!spot.Element.Tops.Contains(source))
            spot = spot.Parent!;
        return spot;
    }
}
