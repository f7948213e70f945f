namespace Engine;

/// <summary>Where something is written. References count from the top of the same source.</summary>
readonly record struct Place(TemplateSource Source, int Line)
{
    public AssetException Fault(string message, Exception? cause = null) => AssetException.At(Source.File, Line, message, cause);

    public override string ToString() => $"{Source.File}({Line})";
}

readonly record struct SourceAttribute(string Name, string Value, Place Place);

/// <summary>An element of a template file, after inclusion together with what another file added to it.</summary>
/// <param name="Tops">The sources whose top element this is.</param>
sealed record SourceElement(
    string Name, Place Place, IReadOnlyList<SourceAttribute> Attributes, IReadOnlyList<SourceElement> Children, string Text,
    IReadOnlyList<TemplateSource> Tops)
{
    public const string NodeName = "Node";

    public bool IsNode => Name == NodeName;

    public string? this[string attribute]
    {
        get
        {
            foreach (var (name, value, _) in Attributes)
            {
                if (name == attribute)
                    return value;
            }
            return null;
        }
    }

    /// <summary>What an element of another file is matched by: nodes by name, components by class.</summary>
    string Key => IsNode ? "Node " + this["name"] : Name;

    /// <summary>This element overridden and extended by a later one.</summary>
    public SourceElement With(SourceElement later)
    {
        List<SourceAttribute> attributes = [.. Attributes.Where(mine => later[mine.Name] is null), .. later.Attributes];
        return this with
        {
            Place = later.Place,
            Attributes = attributes,
            Children = IsNode ? Join(Children, later.Children) : Replace(later),
            Text = later.Text.Length > 0 ? later.Text : Text,
            Tops = [.. Tops, .. later.Tops],
        };
    }

    static List<SourceElement> Join(IReadOnlyList<SourceElement> mine, IReadOnlyList<SourceElement> later)
    {
        List<SourceElement> all = [.. mine];
        var taken = new bool[mine.Count];
        foreach (var element in later)
        {
            int same = 0;
            while (same < mine.Count && (taken[same] || mine[same].Key != element.Key))
                same++;
            if (same == mine.Count)
            {
                all.Add(element);
                continue;
            }
            taken[same] = true;
            all[same] = mine[same].With(element);
        }
        return all;
    }

    List<SourceElement> Replace(SourceElement later) =>
        [.. Children.Where(mine => later[mine.Name] is null && later.Children.All(element => element.Name != mine.Name)), .. later.Children];
}
