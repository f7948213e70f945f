using System.Xml;
using System.Xml.Linq;

namespace Engine;

/// <summary>Reads XML files as trees of elements that know their lines.</summary>
static class XmlTree
{
    /// <param name="open">Is called twice, and begins at the file's start each time.</param>
    /// <exception cref="XmlException">Says what is wrong, and in which line.</exception>
    public static XElement Read(Func<XmlReader> open)
    {
        CheckDepth(open);
        using var reader = open();
        return XElement.Load(reader, LoadOptions.SetLineInfo);
    }

    public static XmlException Fault(IXmlLineInfo place, string message) => new(message, null, place.LineNumber, place.LinePosition);

    /// <summary>Making a tree takes the square of its depth.</summary>
    static void CheckDepth(Func<XmlReader> open)
    {
        using var reader = open();
        while (reader.Read())
        {
            if (reader.Depth > AssetLimits.DrawingDepth)
                throw Fault((IXmlLineInfo)reader, $"parts are nested more than {AssetLimits.DrawingDepth} deep");
        }
    }
}
