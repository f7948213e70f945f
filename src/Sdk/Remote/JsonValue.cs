using System.Text.Json;

namespace Pelko.Remote;

/// <summary>What a JSON text says, as plain values.</summary>
static class JsonValue
{
    /// <returns>A dictionary in the text's order, a list, a string, an int, a long where that is too small, a double, a bool or null.</returns>
    public static object? Read(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.Object => ReadObject(value),
        JsonValueKind.Array => value.EnumerateArray().Select(Read).ToList(),
        JsonValueKind.String => value.GetString(),
        JsonValueKind.Number => value.TryGetInt32(out int number) ? number : value.TryGetInt64(out long large) ? large : (object)value.GetDouble(),
        JsonValueKind.True => true,
        JsonValueKind.False => false,
        _ => null,
    };

    static Dictionary<string, object?> ReadObject(JsonElement value)
    {
        Dictionary<string, object?> members = [];
        foreach (var member in value.EnumerateObject())
            members[member.Name] = Read(member.Value);
        return members;
    }
}
