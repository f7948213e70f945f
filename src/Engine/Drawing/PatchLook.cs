using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>A patch file's content, by its own names.</summary>
sealed record PatchLook(
    float[]? size = null, Color fill = default, [property: JsonConverter(typeof(CornerRadii))] float[]? radius = null,
    string? outline = null, PatchShadow? shadow = null, PatchStroke? stroke = null, PatchStitch? stitch = null, PatchLight? light = null);

sealed record PatchShadow(float down, float sigma, Color color);

sealed record PatchStroke(Color color, float line = 4, float inset = 0);

sealed record PatchStitch(Color color, float line = 4, float dash = 14, float gap = 12, float inset = 18, bool flat = false);

sealed record PatchLight(Color? shadow = null, Color? stroke = null, Color? stitch = null);

/// <summary>One number for all corners, or a list of four.</summary>
sealed class CornerRadii : JsonConverter<float[]>
{
    public override float[] Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        if (reader.TokenType == JsonTokenType.Number)
        {
            float all = reader.GetSingle();
            return [all, all, all, all];
        }
        return JsonSerializer.Deserialize<float[]>(ref reader, options) is { Length: 4 } radii
            ? radii
            : throw new JsonException("A number, or a list of four for the corners, was expected.");
    }

    public override void Write(Utf8JsonWriter writer, float[] value, JsonSerializerOptions options) => throw new NotSupportedException();
}
