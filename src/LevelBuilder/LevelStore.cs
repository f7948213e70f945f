using System.Text;
using System.Text.Json;
using Authoring;
using Levels;

namespace LevelBuilder;

/// <summary>Reads and writes the files of levels and sequences. A file is replaced in one go, so that a stopped run leaves the old one whole.</summary>
static class LevelStore
{
    /// <summary>Far above the largest legal level.</summary>
    const int MaxBytes = 4 << 20;

    /// <returns>A valid level, or what is wrong with the file.</returns>
    public static (LevelConfig? Level, string Fault) Read(string path)
    {
        var (level, fault) = Parse(path);
        if (level is null)
            return (null, fault);
        var result = LevelDeliveryDataValidator.ValidateLevel(level, null, LevelGate.Cats);
        return (result.IsValid ? level : null, result.ToString());
    }

    /// <returns>The file's level, sound or not, or why it can't be read.</returns>
    public static (LevelConfig? Level, string Fault) Parse(string path)
    {
        var file = new FileInfo(path);
        if (!file.Exists)
            return (null, "there is no such file");
        if (file.Length > MaxBytes)
            return (null, $"too large for a level: {file.Length} bytes");
        var result = LevelFile.ParseStrictly(File.ReadAllBytes(path), out var level);
        return (level, result.ToString());
    }

    /// <returns>A valid sequence, or what is wrong with the file.</returns>
    public static (SequenceJson? Sequence, string Fault) ReadOrder(string assets, SeriesOrder order)
    {
        string path = Path.Combine(assets, order.Path);
        if (!File.Exists(path))
            return (null, "there is no such file");
        try
        {
            var sequence = JsonSerializer.Deserialize(File.ReadAllBytes(path), LevelJson.Shared.SequenceJson);
            var result = LevelDeliveryDataValidator.ValidateSequence(sequence, order.Sequence.name!, order.Sequence.levelFile!);
            return (result.IsValid ? sequence : null, result.ToString());
        }
        catch (JsonException broken)
        {
            return (null, broken.Message);
        }
    }

    public static bool Write(string path, LevelConfig level) => WriteText(path, Format(level));

    /// <returns>Whether the file has changed.</returns>
    public static bool WriteText(string path, string text)
    {
        if (File.Exists(path) && File.ReadAllText(path) == text)
            return false;
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        string unfinished = path + ".part";
        File.WriteAllText(unfinished, text, new UTF8Encoding(false));
        File.Move(unfinished, path, true);
        return true;
    }

    /// <summary>One arrow a line, so that changes can be read in a diff.</summary>
    static string Format(LevelConfig level) => LevelFile.Write(level)
        .Replace("{\"colorDisplayIndex\"", "\n{\"colorDisplayIndex\"")
        .Replace("],\"initialSprites\"", "\n],\"initialSprites\"") + "\n";
}
