using System.Globalization;
using System.Numerics;
using System.Text;
using System.Xml;
using System.Xml.Linq;

namespace Engine;

/// <summary>A figure of keyed parts, drawn as SVG, each with a pivot, and named animations of them.</summary>
/// <remarks>
/// The file is XML. Lengths are those of the drawing's box, whose y grows down; movements and angles follow the engine, y up
/// and counter-clockwise.
/// <code>
/// &lt;Skeleton box="96 96" pivot="48 90"&gt;
///   &lt;Part name="head" pivot="48 66" parent="body" look="sad"&gt; SVG shapes &lt;/Part&gt;
///   &lt;Animation name="idle" length="1.6" look="calm"&gt;
///     &lt;Track part="body" field="scale.y" keys="0 1, 0.8 1.03, 1.6 1" ease="InOutSine"/&gt;
///   &lt;/Animation&gt;
/// &lt;/Skeleton&gt;
/// </code>
/// Parts are drawn in their order and follow their parent. A part with a look shows only in animations of that look, at rest
/// in that of the first animation. A track without a part moves the whole figure. Fields: x, y, angle, scale, scale.x, scale.y.
/// </remarks>
public sealed class SkeletonData
{
    internal readonly record struct Part(string Name, int Parent, Vector2 Pivot, string Look, FigurePart? Drawing);

    internal readonly record struct Track(int Part, PoseField Field, KeyLine Keys);

    internal sealed record Animation(string Name, float Length, string Look, Track[] Tracks);

    readonly Animation[] _animations;

    SkeletonData(Vector2 box, Part[] parts, Animation[] animations)
    {
        Box = box;
        Parts = parts;
        _animations = animations;
    }

    /// <summary>Width and height of the drawing.</summary>
    internal Vector2 Box { get; }

    /// <summary>The first one stands for the whole figure and draws nothing. Parents come before their children.</summary>
    internal Part[] Parts { get; }

    internal string RestingLook => _animations.Length > 0 ? _animations[0].Look : "";

    /// <exception cref="AssetException">Names file, line and what was expected.</exception>
    public static SkeletonData Parse(string xml, string file)
    {
        try
        {
            return Read(XmlTree.Read(() => XmlReader.Create(new StringReader(xml))), file);
        }
        catch (XmlException fault)
        {
            throw AssetException.At(file, fault.LineNumber, fault.Message, fault);
        }
    }

    internal Animation? Find(string name) => Array.Find(_animations, animation => animation.Name == name);

    static SkeletonData Read(XElement root, string file)
    {
        var box = Pair(root, "box", file);
        List<Part> parts = [new Part("", -1, Pair(root, "pivot", file), "", null)];
        foreach (var element in root.Elements("Part"))
            parts.Add(ReadPart(element, box, parts, file));
        return new SkeletonData(box, [.. parts], [.. root.Elements("Animation").Select(element => ReadAnimation(element, parts, file))]);
    }

    static Part ReadPart(XElement element, Vector2 box, List<Part> before, string file)
    {
        var look = (string?)element.Attribute("look") ?? "";
        int parent = PartOf(element, "parent", before, file);
        return new Part(Required(element, "name", file), parent, Pair(element, "pivot", file), look, Draw(element, box, file));
    }

    static FigurePart Draw(XElement part, Vector2 box, string file)
    {
        var text = new StringBuilder();
        text.Append(CultureInfo.InvariantCulture, $"<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"{box.X}\" height=\"{box.Y}\" viewBox=\"0 0 {box.X} {box.Y}\">");
        foreach (var shape in part.Elements())
            text.Append(shape.ToString(SaveOptions.DisableFormatting));
        text.Append("</svg>");
        using var stream = new MemoryStream(Encoding.UTF8.GetBytes(text.ToString()));
        return new FigurePart(SvgSprite.Load(stream, file));
    }

    static Animation ReadAnimation(XElement element, List<Part> parts, string file)
    {
        if (!float.TryParse(Required(element, "length", file), NumberStyles.Float, CultureInfo.InvariantCulture, out float length) || length <= 0)
            throw Fault(element, "length must be a number of seconds above 0", file);
        var tracks = element.Elements("Track").Select(track => ReadTrack(track, parts, file)).ToArray();
        return new Animation(Required(element, "name", file), length, (string?)element.Attribute("look") ?? "", tracks);
    }

    static Track ReadTrack(XElement element, List<Part> parts, string file)
    {
        if (!Enum.TryParse<PoseField>(Required(element, "field", file).Replace(".", ""), true, out var field))
            throw Fault(element, "field must be x, y, angle, scale, scale.x or scale.y", file);
        if (!Enum.TryParse<Ease>((string?)element.Attribute("ease") ?? nameof(Ease.Default), out var ease))
            throw Fault(element, "unknown ease", file);
        try
        {
            return new Track(PartOf(element, "part", parts, file), field, KeyLine.Parse(Required(element, "keys", file)).With(ease));
        }
        catch (FormatException fault)
        {
            throw Fault(element, fault.Message, file);
        }
    }

    static int PartOf(XElement element, string attribute, List<Part> parts, string file)
    {
        var name = (string?)element.Attribute(attribute) ?? "";
        int index = parts.FindIndex(part => part.Name == name);
        return index >= 0 ? index : throw Fault(element, $"no part '{name}' stands before this", file);
    }

    static Vector2 Pair(XElement element, string attribute, string file)
    {
        var parts = Required(element, attribute, file).Split(' ');
        return parts.Length == 2
            && float.TryParse(parts[0], NumberStyles.Float, CultureInfo.InvariantCulture, out float x)
            && float.TryParse(parts[1], NumberStyles.Float, CultureInfo.InvariantCulture, out float y)
            ? new Vector2(x, y)
            : throw Fault(element, $"{attribute} must be two numbers", file);
    }

    static string Required(XElement element, string attribute, string file) =>
        (string?)element.Attribute(attribute) ?? throw Fault(element, $"'{attribute}' is missing", file);

    static AssetException Fault(XElement element, string what, string file) =>
        AssetException.At(file, ((IXmlLineInfo)element).LineNumber, $"<{element.Name.LocalName}>: {what}");
}

enum PoseField
{
    X, Y, Angle, Scale, ScaleX, ScaleY,
}
