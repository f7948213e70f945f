using System.Text;
using Engine;

namespace EngineTests;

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
    public void Damaged_files_are_reported_by_name_and_nothing_else_happens(string file, string text)
    {
        Asset("Resources/Flower.xml", Flower);
        Assert.Equal(7, Packages.LoadResource<Template>("Flower").Instantiate().Get<Flower>()!.stalk.height);
        var (random, reported) = (new Random(5), 0);
        for (int i = 0; i < 4000; i++)
        {
            var damaged = Encoding.UTF8.GetString(Damage(Encoding.UTF8.GetBytes(text), random));
            try
            {
                if (file.EndsWith(".xml"))
                    Template.Parse(damaged, file).Instantiate().DestroyNow();
                else
                    Json.Read<Garden>(damaged, file);
            }
            catch (Exception fault) when (fault is AssetException or FormatException)
            {
                Assert.StartsWith(file, fault.Message);
                reported++;
            }
        }
        Assert.InRange(reported, 1000, 4000);
        Assert.Empty(Logged);
    }

    [Fact]
    public void A_damaged_package_does_not_open()
    {
        Asset("packages.json", """{ "folders": [ { "folder": "Art", "package": "Main", "byName": true } ] }""");
        Asset("Art/text.txt", string.Concat(Enumerable.Repeat("line\n", 50)));
        PackageWriter.Write(Stage.Settings.Folders.Assets, Home + "/packed", static bytes => bytes);
        var whole = File.ReadAllBytes(Home + "/packed/Main.pack");
        var random = new Random(5);
        Packages.Mode = PackageMode.Packed;
        for (int i = 0; i < 50; i++)
        {
            var damaged = Damage(whole, random);
            File.WriteAllBytes(Stage.Settings.Folders.Assets + "/Main.pack", damaged);
            if (!damaged.SequenceEqual(whole))
                Assert.Contains("Main.pack", Assert.Throws<AssetException>(() => Wait(Packages.Open("Main"))).Message);
        }
    }
}
