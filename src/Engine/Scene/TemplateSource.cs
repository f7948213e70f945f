/*
 * Reads template XML into a tree of SourceElements that remember their file and line. Read goes
 * down recursively, and Include lays each node that names a template over the top of that
 * template, so the finished tree has no inclusions left. Each element and attribute keeps the
 * source that wrote it, which later decides where its references begin.
 */
using System.Xml;

namespace Engine;

/// <summary>A template file as it is written, with the templates that it includes already worked in.</summary>
sealed class TemplateSource
{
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
            // Reads to the end so that malformed XML after the top element is reported too.
            while (reader.Read())
            {
            }
            if (!top.IsNode)
                throw top.Place.Fault($"a template begins with <Node>, not with <{top.Name}>");
            // Marks where paths of this source begin. Sources of included templates stay in the
            // list, as the same element is their top as well.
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
        if (depth > AssetLimits.TemplateDepth)
            throw place.Fault($"elements are nested more than {AssetLimits.TemplateDepth} deep");
        // Name and emptiness are taken now, because moving to the attributes changes what the
        // reader reports.
        string name = reader.Name, text = "";
        bool isEmpty = reader.IsEmptyElement;
        List<SourceAttribute> attributes = [];
        while (reader.MoveToNextAttribute())
            attributes.Add(new SourceAttribute(reader.Name, reader.Value, Here(reader)));
        List<SourceElement> children = [];
        // An empty element has no end tag; without the check, the loop would swallow its siblings
        // as children.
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
        // Left in, the attribute would be carried into the merged node and rejected there as
        // unknown.
        var own = element with { Attributes = [.. element.Attributes.Where(static attribute => attribute.Name != "template")] };
        try
        {
            // With builds new elements, so the included source stays unchanged for other users.
            return Packages.Find<TemplateSource>(address).Top.With(own);
        }
        catch (AssetException fault)
        {
            // The fault is reported at the attribute that includes, with the inner message after
            // it.
            throw place.Fault($"template '{address}': {fault.Message}", fault);
        }
    }

    Place Here(XmlReader reader) => new(this, ((IXmlLineInfo)reader).LineNumber);
}
