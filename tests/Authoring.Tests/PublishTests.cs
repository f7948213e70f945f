using System.Text.Json;
using LevelBuilder;
using Levels;

namespace Authoring.Tests;

public sealed class PublishTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("publish-tests-").FullName;

    [Fact]
    public void WhatIsPublishedCanBeReadWithTheKeysThatItMakes()
    {
        string assets = Path.Combine(_folder, "Assets"), served = Path.Combine(_folder, "served"), added = Path.Combine(_folder, "new/level_501.json");
        var order = LevelSeries.Orders[0];
        LevelStore.WriteText(Path.Combine(assets, order.Path), JsonSerializer.Serialize(order.Sequence, LevelJson.Shared.SequenceJson));
        var level = LevelMaker.Make(LevelRecipe.PlanOfSize(1, 40, LevelDifficulty.Normal, 3, BoardShapes.Rectangle))!;
        level.levelId = 501;
        LevelStore.Write(added, level);

        Assert.Equal(0, PublishCommand.Run(new Arguments(["publish", Path.GetDirectoryName(added)!, "summer", served, "--assets", assets])));
        var source = JsonSerializer.Deserialize<DeliverySource>(
            File.ReadAllText(Path.Combine(assets, "Resources/level_delivery.json")), new JsonSerializerOptions { IncludeFields = true })!;
        Assert.Equal(LevelFile.Write(level), Read("main/level/501.json"));
        var sequence = JsonSerializer.Deserialize(Read("main/seq/summer.json"), LevelJson.Shared.SequenceJson);
        Assert.Equal([.. order.Sequence.levelIds!, 501], sequence!.levelIds!);
        Assert.True(LevelDeliveryDataValidator.ValidateSequence(sequence, "summer", "main/level/{id}.json").IsValid);

        string Read(string path) => source.MakeCodec()!.Decode(File.ReadAllBytes(Path.Combine(served, source.MakeCodec()!.ToCdnPath(path)!)))!;
    }

    public void Dispose() => Directory.Delete(_folder, true);
}
