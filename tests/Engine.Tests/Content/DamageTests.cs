using System.Text;

namespace Engine.Tests;

public class DamageTests : TestGame
{
    const string Flower = """
        <Node name="top" scale="2" position="1 2 3">
          <Flower title="a" count="3" mood="Merry" color="#80FF0000" size="1 2" stalk.height="7" weights="1, 2" place="@bed" friend="@bed:Flower" others="@, @bed">
            <Petal name="p" target="@./bed" points="1 2, 3 4"><points>5 6</points></Petal>
          </Flower>
          <Node name="bed" active="false"><Flower friend="@."/></Node>
        </Node>
        """;

    const string Settings = """{ "beds": 3, "flower": "Flower", "petals": [ { "name": "p", "length": 1.5, "points": [ "1 2" ] } ] }""";

    const string Felt = """{ "size": [90, 70], "fill": "#FFFFFF", "radius": [4, 4, 0, 0], "shadow": { "down": 8, "sigma": 10, "color": "#4D120C0E" }, "light": { "stitch": "#00FF00" } }""";

    const string Heart = """<svg xmlns="http://www.w3.org/2000/svg" width="64" height="64" viewBox="0 0 64 64"><g fill="#DF4F3D"><path d="M32 55 L9 30 A13 13 0 0 1 32 17 z"/></g></svg>""";

    const string Kite = """
        <svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="9" height="9"><style>.a { fill: url(#b) }</style>
        <defs><linearGradient id="b"><stop offset="1" stop-color="#B0B"/></linearGradient><mask id="c"><rect width="9" height="9"/></mask></defs>
        <g id="d" class="a" mask="url(#c)"><path d="M1 1h9v9z" stroke-dasharray="2 1"/></g><use xlink:href="#d" transform="rotate(9)"/></svg>
        """;

    const string Knock = "sine 220>150@0.06 level 0.6 fall 0.14\nthread D4 F#4 at 0.2 every 0.07 length 1.8\nnoise 700 band 900/5/0.3 fall 0.03";

    const string Cat = """
        <Skeleton box="10 10" pivot="5 10">
          <Part name="body" pivot="5 10"><rect width="10" height="10"/></Part>
          <Animation name="hop" length="0.1"><Track part="body" field="y" keys="0 0, 0.05 5, 0.1 0" ease="Linear"/></Animation>
        </Skeleton>
        """;

    static string Repeat(string text, int count) => new StringBuilder().Insert(0, text, count).ToString();

    static void Read(string file, string text)
    {
        switch (file)
        {
            case "Flower.xml": Template.Parse(text, file).Instantiate().DestroyNow(); break;
            case "Garden.json": Json.Read<Garden>(text, file); break;
            case "knock.txt": SoundClip.Parse(text, file); break;
            case "cat.xml": SkeletonData.Parse(text, file); break;
            default: Sprite.Read(Encoding.UTF8.GetBytes(text), file); break;
        }
    }

    /// <summary>Changes, drops, doubles or cuts something, as broken disks and tired authors do.</summary>
    static byte[] Damage(byte[] whole, Random random)
    {
        List<byte> bytes = [.. whole];
        for (int i = random.Next(1, 4); i > 0 && bytes.Count > 1; i--)
        {
            int at = random.Next(bytes.Count), length = Math.Min(random.Next(1, 12), bytes.Count - at);
            switch (random.Next(5))
            {
                case 0: bytes[at] = (byte)random.Next(256); break;
                case 1: bytes.RemoveRange(at, length); break;
                case 2: bytes.InsertRange(at, bytes.GetRange(at, length)); break;
                case 3: bytes[at] = (byte)"<>/\"'@:,.#- 09{}[]"[random.Next(18)]; break;
                case 4 when random.Next(8) == 0: bytes.RemoveRange(at, bytes.Count - at); break;
            }
        }
        return [.. bytes];
    }

    [Theory]
    [InlineData("Flower.xml", Flower)]
    [InlineData("Garden.json", Settings)]
    [InlineData("felt.json", Felt)]
    [InlineData("heart.svg", Heart)]
    [InlineData("kite.svg", Kite)]
    [InlineData("knock.txt", Knock)]
    [InlineData("cat.xml", Cat)]
    public void DamagedFilesAreReportedByNameAndNothingElseHappens(string file, string text)
    {
        Asset("Resources/Flower.xml", Flower);
        Assert.Equal(7, Packages.LoadResource<Template>("Flower").Instantiate().Get<Flower>()!.stalk.height);
        var (random, reported) = (new Random(5), 0);
        Read(file, text);
        for (int i = 0; i < 1000; i++)
        {
            var damaged = Encoding.UTF8.GetString(Damage(Encoding.UTF8.GetBytes(text), random));
            try
            {
                Read(file, damaged);
            }
            catch (Exception fault) when (fault is AssetException or FormatException)
            {
                Assert.StartsWith(file, fault.Message);
                reported++;
            }
        }
        Assert.InRange(reported, 250, 1000);
        Assert.Empty(Logged);
    }

    public static TheoryData<string, string> AbsurdFiles => new()
    {
        { "deep.svg", Repeat("<g>", 60_000) + Repeat("</g>", 60_000) },
        { "cat.xml", Repeat("<Part>", 60_000) + Repeat("</Part>", 60_000) },
        { "long.txt", Repeat("sine 440 fall 0.3\n", 200_000) },
        { "wide.xml", $"<Node>{Repeat("<Node/>", 200_000)}</Node>" },
    };

    [Theory]
    [MemberData(nameof(AbsurdFiles))]
    public void AbsurdFilesAreRefusedBeforeTheyHoldTheGameUp(string file, string text)
    {
        var start = DateTime.UtcNow;
        Assert.StartsWith(file + "(", Assert.Throws<AssetException>(() => Read(file, text)).Message);
        Assert.InRange((DateTime.UtcNow - start).TotalSeconds, 0, 5);
    }

    [Fact]
    public void OnlyTheBeginOfAnAbsurdTextIsShown()
    {
        Assert.Equal(HeightOf(300_000), HeightOf(3_000_000));

        static float HeightOf(int letters)
        {
            var text = new Node("text").Add<Text>();
            text.Value = Repeat("a\n", letters / 2);
            return text.PreferredSize.Y;
        }
    }

    [Fact]
    public void ADamagedPackageDoesNotOpen()
    {
        Asset("packages.json", """{ "folders": [ { "folder": "Art", "package": "Main", "byName": true } ] }""");
        Asset("Art/text.txt", string.Concat(Enumerable.Repeat("line\n", 50)));
        PackageWriter.Write(Stage.Settings.Folders.Assets, Stage.Settings.Folders.Assets, static bytes => bytes);
        var file = Directory.GetFiles(Stage.Settings.Folders.Assets + "/Packages/Main", "*.pack").Single();
        var whole = File.ReadAllBytes(file);
        var random = new Random(5);
        for (int i = 0; i < 50; i++)
        {
            var damaged = Damage(whole, random);
            File.WriteAllBytes(file, damaged);
            if (!damaged.SequenceEqual(whole))
                Assert.Contains(Path.GetFileName(file), Assert.Throws<AssetException>(() => Wait(Packages.Open("Main"))).Message);
        }
    }
}
