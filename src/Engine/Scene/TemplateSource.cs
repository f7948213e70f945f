using System.Xml;

namespace Engine;

/// <summary>Where something is written. References count from the top of the same source.</summary>
readonly record struct Place(TemplateSource Source, int Line)
{
    public AssetException Fault(string message, Exception? cause = null) => AssetException.At(Source.File, Line, message, cause);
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

/// <summary>A template file as it is written, with the templates that it includes already worked in.</summary>
sealed class TemplateSource
{
    const int DeepestNesting = 200;

    TemplateSource(string file) => File = file;

    public string File { get; }

    public SourceElement Top { get; private set; } = null!;

    public static TemplateSource Parse(string xml, string file)
    {
        var source = new TemplateSource(file);
        try
        {
            using var reader = XmlReader.Create(new StringReader(xml), new XmlReaderSettings { IgnoreComments = true, IgnoreProcessingInstructions = true });
            reader.MoveToContent();
            var top = source.Read(reader, 0);
            while (reader.Read())
            {
            }
            if (!top.IsNode)
                throw top.Place.Fault($"a template begins with <Node>, not with <{top.Name}>");
            source.Top = top with { Tops = [.. top.Tops, source] };
        }
        catch (XmlException fault)
        {
            throw AssetException.At(file, fault.LineNumber, fault.Message, fault);
        }
        return source;
    }

    SourceElement Read(XmlReader reader, int depth)
    {
        var place = Here(reader);
        if (depth > DeepestNesting)
            throw place.Fault($"elements are nested more than {DeepestNesting} deep");
        string name = reader.Name, text = "";
        bool isEmpty = reader.IsEmptyElement;
        List<SourceAttribute> attributes = [];
        while (reader.MoveToNextAttribute())
            attributes.Add(new SourceAttribute(reader.Name, reader.Value, Here(reader)));
        List<SourceElement> children = [];
        while (!isEmpty && reader.Read() && reader.NodeType != XmlNodeType.EndElement)
        {
            if (reader.NodeType == XmlNodeType.Element)
                children.Add(Read(reader, depth + 1));
            else
                text += reader.Value.Trim();
        }
        var element = new SourceElement(name, place, attributes, children, text, []);
        return element.IsNode ? Include(element) : element;
    }

    static SourceElement Include(SourceElement element)
    {
        int at = element.Attributes.ToList().FindIndex(static attribute => attribute.Name == "template");
        if (at < 0)
            return element;
        var (_, address, place) = element.Attributes[at];
        var own = element with { Attributes = [.. element.Attributes.Where(static attribute => attribute.Name != "template")] };
        try
        {
            return Packages.Find<TemplateSource>(address).Top.With(own);
        }
        catch (AssetException fault)
        {
            throw place.Fault($"template '{address}': {fault.Message}", fault);
        }
    }

    Place Here(XmlReader reader) => new(this, ((IXmlLineInfo)reader).LineNumber);
}
