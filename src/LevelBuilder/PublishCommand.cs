using System.Text.Json;
using Authoring;
using Levels;

namespace LevelBuilder;

/// <summary>Writes levels, and the sequence that leads to them, as a server hands them out.</summary>
static class PublishCommand
{
    static readonly JsonSerializerOptions _readable = new() { IncludeFields = true, WriteIndented = true };

    public static int Run(Arguments arguments)
    {
        var files = LevelPaths.Find([arguments.Value(0, "The folder of the levels")]);
        string name = arguments.Value(1, "The name of their sequence"), folder = arguments.Value(2, "The folder to write to"), assets = arguments.AssetsFolder();
        if (!SequenceJson.IsValidName(name))
            throw new UsageException($"\"{name}\" can't name a sequence: letters, digits and ()+-._ are allowed.");
        var order = LevelSeries.Orders[arguments.Option("track", "main") == "daily" ? 1 : 0];
        var (shipped, fault) = LevelStore.ReadOrder(assets, order);
        if (shipped is null)
            throw new UsageException($"{order.Path}: {fault}");

        var codec = ReadKeys(Path.Combine(assets, "Resources", $"{DeliverySource.Resource}.json"));
        var levels = files.ConvertAll(Read);
        foreach (var level in levels)
            Write(shipped.levelFile!.Replace("{id}", $"{level.levelId}"), LevelFile.Write(level));
        shipped.name = name;
        shipped.levelIds = [.. shipped.levelIds!.Union(levels.Select(static level => level.levelId))];
        Write($"{(order == LevelSeries.Orders[0] ? "main" : "daily")}/seq/{name}.json", JsonSerializer.Serialize(shipped, LevelJson.Shared.SequenceJson));
        Console.WriteLine($"{levels.Count} levels and the sequence {name} of {shipped.levelIds.Length} levels lie in {folder}");
        return 0;

        void Write(string logicalPath, string json)
        {
            string file = Path.Combine(folder, codec.ToCdnPath(logicalPath)!);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllBytes(file, codec.Encode(json));
        }
    }

    static LevelConfig Read(string file)
    {
        var (level, fault) = LevelStore.Read(file);
        return level ?? throw new UsageException($"{file}: {fault}");
    }

    /// <summary>Keys that are missing are made: copies of the game that are built from now on have them too.</summary>
    static LevelDeliveryCodec ReadKeys(string file)
    {
        var source = File.Exists(file) ? JsonSerializer.Deserialize<DeliverySource>(File.ReadAllText(file), _readable)! : new DeliverySource();
        if (source.MakeMissingKeys())
        {
            LevelStore.WriteText(file, JsonSerializer.Serialize(source, _readable) + "\n");
            Console.WriteLine($"{file} holds new keys. Keep it: only copies of the game that are built with it can read these levels.");
        }
        return source.MakeCodec()!;
    }
}
