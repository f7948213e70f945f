using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Levels;

/// <summary>Level files: one JSON object with the field names of <see cref="LevelConfig"/>, in UTF-8.</summary>
public static class LevelFile
{
    static readonly LevelJson Json = new(new JsonSerializerOptions
    {
        IncludeFields = true,
        NumberHandling = JsonNumberHandling.AllowReadingFromString,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    });

    /// <summary>Reads a file without judging the level in it. Unknown keys are skipped, missing ones keep their default.</summary>
    /// <returns>Null when the text is no JSON of this form.</returns>
    public static LevelConfig? Parse(ReadOnlySpan<byte> utf8) => Parse(utf8, out _);

    /// <inheritdoc cref="Parse(ReadOnlySpan{byte})"/>
    public static LevelConfig? Parse(string json)
    {
        try
        {
            return JsonSerializer.Deserialize(json, Json.LevelConfig);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Every key is written, on one line.</summary>
    public static string Write(LevelConfig level) => JsonSerializer.Serialize(level, Json.LevelConfig);

    /// <inheritdoc cref="Write"/>
    public static byte[] WriteUtf8(LevelConfig level) => JsonSerializer.SerializeToUtf8Bytes(level, Json.LevelConfig);

    /// <summary>A deep copy of what a file would hold, so without ids.</summary>
    public static LevelConfig Copy(LevelConfig level) => Parse(WriteUtf8(level))!;

    static LevelConfig? Parse(ReadOnlySpan<byte> utf8, out JsonException? failure)
    {
        failure = null;
        ReadOnlySpan<byte> byteOrderMark = [0xEF, 0xBB, 0xBF];
        if (utf8.StartsWith(byteOrderMark))
            utf8 = utf8[byteOrderMark.Length..];
        try
        {
            return JsonSerializer.Deserialize(utf8, Json.LevelConfig);
        }
        catch (JsonException exception)
        {
            failure = exception;
            return null;
        }
    }
}

[JsonSerializable(typeof(LevelConfig))]
[JsonSourceGenerationOptions(IncludeFields = true)]
sealed partial class LevelJson : JsonSerializerContext;
