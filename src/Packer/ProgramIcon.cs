using System.Buffers.Binary;
using System.Text;
using System.Xml.Linq;
using Engine;
using SkiaSharp;

/// <summary>Turns a drawing into the file from which a system takes a program's icon: ".ico" for Windows, ".icns" for macOS.</summary>
static class ProgramIcon
{
    /// <summary>In smaller icons the drawing's part of this id would only be a blur.</summary>
    const string Details = "details";
    const int LeastForDetails = 32;

    /// <summary>How much of the square a macOS icon leaves free on each side.</summary>
    const float MacMargin = 0.078f;

    static readonly int[] _windowsSizes = [16, 20, 24, 32, 40, 48, 64, 96, 256];
    static readonly (string Name, int Size)[] _macSizes =
        [("ic11", 32), ("ic12", 64), ("ic07", 128), ("ic08", 256), ("ic13", 256), ("ic09", 512), ("ic14", 512), ("ic10", 1024)];

    public static void Write(string drawing, string target)
    {
        var svg = XDocument.Load(drawing);
        File.WriteAllBytes(target, Path.GetExtension(target) == ".icns" ? ForMac(svg) : ForWindows(svg));
    }

    static byte[] ForWindows(XDocument svg)
    {
        var images = Array.ConvertAll(_windowsSizes, size => Draw(svg, size, 0));
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write([0, 0, 1, 0]);
        writer.Write((short)images.Length);
        int place = 6 + 16 * images.Length;
        foreach (var (size, image) in _windowsSizes.Zip(images))
        {
            // A side of 256 is written as 0; then come one plane and 32 bits a pixel.
            writer.Write([(byte)size, (byte)size, 0, 0, 1, 0, 32, 0]);
            writer.Write(image.Length);
            writer.Write(place);
            place += image.Length;
        }
        Array.ForEach(images, writer.Write);
        return file.ToArray();
    }

    static byte[] ForMac(XDocument svg)
    {
        using var file = new MemoryStream();
        foreach (var (name, size) in _macSizes)
            WriteBlock(file, name, Draw(svg, size, MacMargin * size));
        using var whole = new MemoryStream();
        WriteBlock(whole, "icns", file.ToArray());
        return whole.ToArray();
    }

    static void WriteBlock(Stream file, string name, byte[] content)
    {
        Span<byte> length = stackalloc byte[4];
        BinaryPrimitives.WriteInt32BigEndian(length, 8 + content.Length);
        file.Write(Encoding.ASCII.GetBytes(name));
        file.Write(length);
        file.Write(content);
    }

    static byte[] Draw(XDocument svg, int size, float margin)
    {
        var drawing = new XDocument(svg);
        if (size < LeastForDetails)
            drawing.Descendants().Where(static part => (string?)part.Attribute("id") == Details).Remove();
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        var target = SKRect.Create(margin, margin, size - 2 * margin, size - 2 * margin);
        Sprite.Read(Encoding.UTF8.GetBytes(drawing.ToString()), "icon.svg").Draw(surface.Canvas, target, Color.White, 1);
        using var image = surface.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }
}
