using System.Text.Json;
using System.Text.Json.Serialization;
using Engine;
using Pelko.Remote;

namespace Pelko.PlexaAds;

/// <summary>A record that the plugin takes or sends. It has the same keys as JSON and as a map of plain values.</summary>
public abstract record PlexaRecord<T> where T : PlexaRecord<T>
{
    static readonly JsonSerializerOptions _plain = new()
    {
        Converters = { new JsonStringEnumConverter() },
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
    };

    /// <exception cref="AdObjectConversionException">Says where the text is wrong and what was expected.</exception>
    public static T FromJson(string json) => RecordReader.Read(json, static json => Json.Read<T>(json, typeof(T).Name));

    public string ToJson() => Json.Write((T)this);

    /// <summary>Enumerations are their names, and what is null is left out.</summary>
    public Dictionary<string, object?> ToMap() => (Dictionary<string, object?>)JsonValue.Read(JsonSerializer.SerializeToElement((T)this, _plain))!;
}
