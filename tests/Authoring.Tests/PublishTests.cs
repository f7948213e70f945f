using System.Text.Json;
using LevelBuilder;
using Levels;

namespace Authoring.Tests;

public sealed class PublishTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("publish-tests-").FullName;

    public PublishTests()
    {
        var order = LevelSeries.Orders[0];
        LevelStore.WriteText(Path.Combine(Assets, order.Path), JsonSerializer.Serialize(order.Sequence, LevelJson.Shared.SequenceJson));
    }

    string Assets => Path.Combine(_folder, "Assets");

    string New => Path.Combine(_folder, "new");

    string Served => Path.Combine(_folder, "served");

    [Fact]
    public void WhatIsPublishedCanBeReadWithTheKeysThatItMakes()
    {
        var order = LevelSeries.Orders[0];
        var level = Add(501, "1,0 0,0", "0,1 1,1");
        Publish("summer");
        var source = JsonSerializer.Deserialize<DeliverySource>(
            File.ReadAllText(Path.Combine(Assets, "Resources/level_delivery.json")), new JsonSerializerOptions { IncludeFields = true })!;
        Assert.Equal(LevelFile.Write(level), Read("main/level/501.json"));
        var sequence = JsonSerializer.Deserialize(Read("main/seq/summer.json"), LevelJson.Shared.SequenceJson);
        Assert.Equal([.. order.Sequence.levelIds!, 501], sequence!.levelIds!);
        Assert.True(LevelDeliveryDataValidator.ValidateSequence(sequence, "summer", "main/level/{id}.json").IsValid);

        string Read(string path) => source.MakeCodec()!.Decode(File.ReadAllBytes(Path.Combine(Served, source.MakeCodec()!.ToCdnPath(path)!)))!;
    }

    [Fact]
    public void WhatPlayersMayHaveAlreadyStaysAsItIs()
    {
        Add(501, "1,0 0,0");
        Publish("summer");
        var served = ReadServed();
        Publish("summer");
        Add(502, "1,1 0,1");
        Assert.Contains("Sequence summer is out already", Refuse("summer"));
        Add(501, "0,0 1,0");
        Assert.Contains("Level 501 is out already", Refuse("autumn"));
        Assert.Equal(served, ReadServed());

        Add(501, "1,0 0,0");
        File.WriteAllText(Path.Combine(Path.GetDirectoryName(served.Keys.First())!, ".DS_Store"), "");
        Publish("autumn");
        Assert.Equal(served.Count + 3, ReadServed().Count);

        LevelStore.Write(Path.Combine(Assets, LevelSeries.Orders[0].LevelPath.Replace("{id}", "503")), Boards.Level(4, 4, "1,0 0,0"));
        Add(503, "1,1 0,1");
        Assert.Contains("Level 503 is out already", Refuse("winter"));

        File.Delete(Path.Combine(Assets, "Resources/level_delivery.json"));
        Assert.Contains("Bring them back", Refuse("spring"));
    }

    /// <summary>Players would keep it, and its name would be used up.</summary>
    [Fact]
    public void WhatSomebodyHasOverlookedIsNotPublished()
    {
        Directory.CreateDirectory(New);
        Assert.Contains("holds no levels", Refuse("summer"));
        Add(501, "1,0 0,0", "2,0 3,0");
        Assert.Contains("nobody can win", Refuse("summer"));
        Add(501, "1,0 0,0");
        string file = Path.Combine(New, "level_501.json"), text = File.ReadAllText(file);
        File.WriteAllText(file, text.Replace("initialSprites", "initalSprites"));
        Assert.Contains("initalSprites", Refuse("summer"));
        File.WriteAllText(file, text);
        File.WriteAllText(Path.Combine(New, "level_502.json"), text);
        Assert.Contains("are both level 501", Refuse("summer"));
        Assert.False(Directory.Exists(Served));
    }

    public void Dispose() => Directory.Delete(_folder, true);

    LevelConfig Add(int id, params string[] arrows)
    {
        var level = Boards.Level(4, 4, arrows);
        level.levelId = id;
        LevelStore.Write(Path.Combine(New, $"level_{id}.json"), level);
        return level;
    }

    void Publish(string name) =>
        Assert.Equal(0, PublishCommand.Run(new Arguments(["publish", New, name, Served, "--assets", Assets])));

    string Refuse(string name) => Assert.Throws<InvalidDataException>(() => Publish(name)).Message;

    Dictionary<string, string> ReadServed() =>
        Directory.EnumerateFiles(Served, "*", SearchOption.AllDirectories).ToDictionary(static file => file, static file => Convert.ToHexString(File.ReadAllBytes(file)));
}
