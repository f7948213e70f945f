using System.Net;
using System.Net.Sockets;
using System.Text;
using SkiaSharp;

namespace Engine.Tests;

public sealed class SpriteTests : DrawingTest
{
    readonly SKSurface _page = SKSurface.Create(new SKImageInfo(200, 100));

    static Sprite Read(string file, string text) => Sprite.Read(Encoding.UTF8.GetBytes(text), file);

    static string Svg(string content) =>
        $"<svg xmlns='http://www.w3.org/2000/svg' xmlns:xlink='http://www.w3.org/1999/xlink' width='9' height='9'>{content}</svg>";

    SKBitmap Draw(Sprite sprite, SKRect target, string tint, float scale = 1)
    {
        _page.Canvas.ResetMatrix();
        _page.Canvas.Clear(SKColors.Transparent);
        _page.Canvas.Scale(scale);
        sprite.Draw(_page.Canvas, target, Color.Parse(tint), scale);
        using var image = _page.Snapshot();
        return SKBitmap.FromImage(image);
    }

    [Fact]
    public void DrawingsAreTintedAndSharpAtEverySize()
    {
        var square = Read("square.svg", """<svg xmlns="http://www.w3.org/2000/svg" width="10" height="10" viewBox="0 0 10 10"><rect x="2" width="8" height="10" fill="#FFFF00"/></svg>""");
        Assert.Equal(10, square.Size.X);
        foreach (float scale in new[] { 1, 1.05f, 1.05f, 2, 5 })
        {
            using var picture = Draw(square, SKRect.Create(0, 0, 20, 20), "#FF00FF", scale);
            Assert.Equal((SKColors.Red, 0), (picture.GetPixel((int)(12 * scale), (int)(10 * scale)), picture.GetPixel((int)(1 * scale), 5).Alpha));
        }
        Assert.Contains("broken.svg", Assert.Throws<AssetException>(() => Read("broken.svg", "<svg")).Message);
    }

    [Fact]
    public void TiltedDrawingsStandWhereTheyShould()
    {
        var halves = Read("halves.svg", Svg("<rect width='9' height='4.5' fill='#FF0000'/><rect y='4.5' width='9' height='4.5' fill='#0000FF'/>"));
        _page.Canvas.Clear(SKColors.Transparent);
        _page.Canvas.Translate(100, 50);
        _page.Canvas.Scale(2);
        _page.Canvas.RotateDegrees(45);
        halves.Draw(_page.Canvas, SKRect.Create(-10, -5, 20, 10), Color.White, 2);
        using var image = _page.Snapshot();
        using var picture = SKBitmap.FromImage(image);
        // The upper half now lies on the right.
        Assert.Equal((SKColors.Red, SKColors.Blue), (picture.GetPixel(103, 47), picture.GetPixel(97, 53)));
        Assert.Equal((SKColors.Red, SKColors.Blue), (picture.GetPixel(114, 58), picture.GetPixel(86, 42)));
        Assert.Equal((0, 0), (picture.GetPixel(109, 41).Alpha, picture.GetPixel(118, 68).Alpha));
    }

    [Fact]
    public void FormerImagesAreReleased()
    {
        var patch = Read("felt.json", """{ "fill": "#FFFFFF" }""");
        long before = Environment.WorkingSet;
        // Each colour gets an image when it is wanted again.
        for (int i = 0; i < 800; i++)
            patch.Draw(_page.Canvas, SKRect.Create(900, 700), new Color(i / 2 / 400f, 0, 0), 1);
        Assert.InRange(Environment.WorkingSet - before, long.MinValue, 300_000_000);
    }

    [Fact]
    public void ImagesForAFormerWindowAreReleased()
    {
        var patch = Read("felt.json", """{ "fill": "#FFFFFF" }""");
        Assert.True(DrawInWindow(100));
        for (int frame = 0; frame < 5; frame++)
        {
            DrawInWindow(95);
            Stage.Step(0.02);
        }
        Assert.False(DrawInWindow(100), "The image from before is still there");

        bool DrawInWindow(int size)
        {
            Stage.Paint(_page.Canvas, size, size);
            return patch.Draw(_page.Canvas, SKRect.Create(size, size), Color.White, 1);
        }
    }

    public static TheoryData<string, string> Unbearable => new()
    {
        { "outside", "<image href='http://example.com/a.png'/>" },
        { "outside", "<use xlink:href='file:///etc/a.svg#b'/>" },
        { "outside", "<image href='data:image/png;base64,AAAA'/>" },
        { "deep", string.Concat(Enumerable.Repeat("<g>", 60_000)) + string.Concat(Enumerable.Repeat("</g>", 60_000)) },
        { "deep", "<g id='a'><use xlink:href='#a'/></g>" },
        { "more than 5000 parts", "<g id='a0'/>" + string.Concat(Enumerable.Range(1, 40).Select(static i => $"<g id='a{i}'><use xlink:href='#a{i - 1}'/><use xlink:href='#a{i - 1}'/></g>")) },
        { "", $"<path d='{new string(' ', 1_000_000)}'/>" },
    };

    [Theory]
    [MemberData(nameof(Unbearable), DisableDiscoveryEnumeration = true)]
    public void DrawingsThatReachOutOrNeverEndAreRefused(string fault, string content) =>
        Assert.Matches(@"^bad\.svg\(\d+\): .*" + fault, Assert.Throws<AssetException>(() => Read("bad.svg", Svg(content))).Message);

    [Theory]
    [InlineData("<rect width='9' height='9' mask='url({0}#a)' clip-path='url({0}#a)' filter='url({0}#a)'/>")]
    [InlineData("<style>@import '{0}'; @font-face {{ font-family: X; src: url({0}) }}</style><text font-family='X' y='8'>a</text>")]
    [InlineData("<g xml:base='{0}'><use xlink:href='#a'/></g>")]
    public void NothingIsFetched(string content)
    {
        using var network = new TcpListener(IPAddress.Loopback, 0);
        network.Start();
        Read("quiet.svg", Svg(string.Format(content, $"http://{network.LocalEndpoint}/a.svg")));
        Assert.False(network.Pending());
    }

    [Fact]
    public void PatchesFillWithTheTintAndKeepTheirSeams()
    {
        var patch = Read("felt.json", """
            { "fill": "#FFFFFF", "radius": 20, "stitch": { "line": 4, "dash": 10, "gap": 10, "inset": 10, "flat": true, "color": "#0000FF" },
              "light": { "stitch": "#00FF00" } }
            """);
        var target = SKRect.Create(0, 0, 200, 100);
        using var dark = Draw(patch, target, "#800000");
        Assert.Equal((0, new SKColor(0x80, 0, 0)), (dark.GetPixel(1, 1).Alpha, dark.GetPixel(100, 50)));
        Assert.InRange(CountStitches(dark, SKColors.Blue), 6, 9);
        using var light = Draw(patch, target, "#FFFFFF");
        Assert.InRange(CountStitches(light, SKColors.Lime), 6, 9);
        // As many pixels, but seen from nearer: the seam lies farther inside.
        using var near = Draw(patch, SKRect.Create(0, 0, 100, 50), "#FFFFFF", scale: 2);
        Assert.Equal(0, CountStitches(near, SKColors.Lime));
    }

    [Fact]
    public void PatchesMayHaveAnyOutline()
    {
        var flag = Read("flag.json", """{ "size": [100, 50], "fill": "#FFFFFF", "outline": "M0 0 L100 0 L0 50 Z" }""");
        using var picture = Draw(flag, SKRect.Create(0, 0, 200, 100), "#FF0000");
        Assert.Equal((SKColors.Red, 0), (picture.GetPixel(20, 20), picture.GetPixel(180, 80).Alpha));
        using var mirrored = Draw(flag, SKRect.Create(-200, -100, 200, 100), "#FF0000", scale: -1);
        Assert.Equal((0, SKColors.Red), (mirrored.GetPixel(20, 20).Alpha, mirrored.GetPixel(180, 80)));
        Assert.Contains("flag.json", Assert.Throws<AssetException>(() => Read("flag.json", """{ "outline": "round" }""")).Message);
    }

    [Theory]
    [InlineData("{ \"fill\": \"white\" }", "(1,.*#RRGGBB")]
    [InlineData("{\n \"radios\": 3 }", "(2,.*radios")]
    [InlineData("{\n\n \"radius\": [1, 2, 3] }", "(3,.*four")]
    [InlineData("{ \"stitch\": { \"line\": 4 } }", "(1,.*color")]
    public void FaultyPatchesNameTheLine(string text, string fault) =>
        Assert.Matches(@"^felt\.json\" + fault, Assert.Throws<AssetException>(() => Read("felt.json", text)).Message);

    /// <summary>Runs of the colour along the upper seam.</summary>
    static int CountStitches(SKBitmap picture, SKColor color)
    {
        int count = 0;
        for (int x = 1; x < picture.Width; x++)
        {
            if (picture.GetPixel(x, 10) == color && picture.GetPixel(x - 1, 10) != color)
                count++;
        }
        return count;
    }
}
