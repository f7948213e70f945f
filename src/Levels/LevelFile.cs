using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Levels;

/// <summary>Level files: one JSON object with the field names of <see cref="LevelConfig"/>, in UTF-8.</summary>
public static class LevelFile
{
    /// <summary>Reads a file without judging the level in it. Unknown keys are skipped, missing ones keep their default.</summary>
    /// <exception cref="FormatException">The text is no JSON of this form. Names the field and what is wrong with it.</exception>
    public static LevelConfig Parse(ReadOnlySpan<byte> utf8)
    {
        var result = Parse(utf8, LevelJson.Shared, out var level);
        return level ?? throw new FormatException(result.ToString());
    }

    /// <inheritdoc cref="Parse(ReadOnlySpan{byte})"/>
    public static LevelConfig Parse(string json) => Parse(Encoding.UTF8.GetBytes(json));

    /// <summary>Reads a file that somebody may have written by hand: unknown keys, and those that stand twice, are faults.</summary>
    /// <param name="level">Not judged; null for a file that can't be read.</param>
    public static LevelDeliveryDataValidationResult ParseStrictly(ReadOnlySpan<byte> utf8, out LevelConfig? level) => Parse(utf8, LevelJson.Strict, out level);

    /// <summary>Writes every key, all on one line.</summary>
    public static string Write(LevelConfig level) => JsonSerializer.Serialize(level, LevelJson.Shared.LevelConfig);

    /// <inheritdoc cref="Write"/>
    public static byte[] WriteUtf8(LevelConfig level) => JsonSerializer.SerializeToUtf8Bytes(level, LevelJson.Shared.LevelConfig);

    /// <summary>A deep copy of what a file would hold, so without ids.</summary>
    public static LevelConfig Copy(LevelConfig level) => Parse(WriteUtf8(level));

    static LevelDeliveryDataValidationResult Parse(ReadOnlySpan<byte> utf8, LevelJson json, out LevelConfig? level)
    {
        var byteOrderMark = Encoding.UTF8.Preamble;
        if (utf8.StartsWith(byteOrderMark))
            utf8 = utf8[byteOrderMark.Length..];
        try
        {
            level = JsonSerializer.Deserialize(utf8, json.LevelConfig);
            return level == null
                ? LevelDeliveryDataValidationResult.Invalid("$", "level config is null")
                : LevelDeliveryDataValidationResult.Valid;
        }
        catch (JsonException fault)
        {
            level = null;
            string? path = fault.Path?.TrimStart('$', '.');
            return LevelDeliveryDataValidationResult.Invalid(string.IsNullOrEmpty(path) ? "$" : path, "not readable: " + WithoutPlace(fault.Message));
        }
    }

    /// <summary>The library repeats the path at the end of its sentence.</summary>
    static string WithoutPlace(string message) => message.Split(" Path: ")[0];
}

/// <summary>Reads and writes levels and sequences without reflection: <c>LevelJson.Shared.SequenceJson</c>.</summary>
[JsonSerializable(typeof(LevelConfig))]
[JsonSerializable(typeof(SequenceJson))]
[JsonSourceGenerationOptions(IncludeFields = true)]
public sealed partial class LevelJson : JsonSerializerContext
{
    public static LevelJson Shared { get; } = new(new JsonSerializerOptions
    {
        IncludeFields = true,
        NumberHandling = JsonNumberHandling.AllowReadingFromString,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    });

    internal static LevelJson Strict { get; } = new(new JsonSerializerOptions(Shared.Options)
    {
        TypeInfoResolver = null,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        AllowDuplicateProperties = false,
    });
}
