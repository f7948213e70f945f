using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Engine;

/// <summary>Refuses SVG files that reach for what lies outside them, or that would take too long to draw.</summary>
sealed partial class SvgCheck
{
    static readonly XmlReaderSettings _reading = new() { DtdProcessing = DtdProcessing.Ignore, MaxCharactersInDocument = AssetLimits.DrawingCharacters };

    readonly Dictionary<string, XElement> _named = [];
    int _parts;

    SvgCheck(XElement drawing)
    {
        foreach (var part in drawing.DescendantsAndSelf())
        {
            if (part.Attribute("id") is { } id)
                _named.TryAdd(id.Value, part);
        }
    }

    /// <exception cref="XmlException">Says what is wrong, and in which line.</exception>
    public static void Run(Stream file)
    {
        var drawing = XmlTree.Read(() =>
        {
            file.Position = 0;
            return XmlReader.Create(file, _reading);
        });
        new SvgCheck(drawing).Visit(drawing, 0);
    }

    /// <summary>Goes the way of the drawing: a part that others refer to counts each time.</summary>
    void Visit(XElement part, int depth)
    {
        if (depth > AssetLimits.DrawingDepth)
            throw XmlTree.Fault(part, $"parts refer to each other more than {AssetLimits.DrawingDepth} deep");
        if (++_parts > AssetLimits.DrawingParts)
            throw XmlTree.Fault(part, $"more than {AssetLimits.DrawingParts} parts would be drawn");
        foreach (var attribute in part.Attributes())
        {
            // A picture written out as "data:" could unfold to any size, so it counts as lying outside too.
            if (attribute.Name.LocalName == "href" && !attribute.Value.StartsWith('#'))
                throw XmlTree.Fault(part, $"the href of <{part.Name.LocalName}> leads outside the drawing");
            foreach (var reference in Reference().EnumerateMatches(attribute.Value))
            {
                if (_named.TryGetValue(attribute.Value.Substring(reference.Index + 1, reference.Length - 1), out var other))
                    Visit(other, depth + 1);
            }
        }
        foreach (var child in part.Elements())
            Visit(child, depth + 1);
    }

    [GeneratedRegex("""#[^\s"'()]+""")]
    private static partial Regex Reference();
}
