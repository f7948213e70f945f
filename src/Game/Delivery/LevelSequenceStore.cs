using System.Text.Json;
using Levels;
using Pelko;

namespace QXGame;

/// <summary>Which levels a delivered sequence names, in play order.</summary>
public sealed record SequenceData(string Name, int[] LevelIds);

/// <summary>Delivered sequences of the main line and of the daily challenge, by their logical path.</summary>
public sealed class LevelSequenceStore(JsonStoreConfig config)
{
    readonly JsonFileStore _fileStore = new(config);

    /// <summary>Null when the file can't be had or is none of its track.</summary>
    public async Task<SequenceData?> GetAsync(string? fileName)
    {
        if (string.IsNullOrEmpty(fileName) || await _fileStore.GetJsonAsync(fileName, json => ValidateSequenceJson(json, fileName)) is not { } text)
            return null;
        return ParseSequenceJson(text) is { } sequence ? new SequenceData(sequence.name!, sequence.levelIds ?? []) : null;
    }

    static DeliveryValidationResult ValidateSequenceJson(string json, string fileName)
    {
        if (ParseSequenceJson(json) is not { } sequence)
            return DeliveryValidationResult.Invalid("validate_false", "json_parse_failed");
        if (SequenceTrack.FindByPath(fileName) is not { } track)
        {
            Log.W($"[LevelDelivery] 序列路径不属于已知玩法: {fileName}");
            return DeliveryValidationResult.Invalid("validate_false", $"path: expected main/seq/ or daily/seq/, actual={fileName}");
        }
        var result = LevelDeliveryDataValidator.ValidateSequence(sequence, LogicalPath.StemOf(fileName), track.LevelFile);
        if (result.IsValid)
            return DeliveryValidationResult.Valid;
        Log.W($"[LevelDelivery] 序列数据非法: {fileName}, {result}");
        return DeliveryValidationResult.Invalid(result.FieldPath == "name" ? "id_name_mismatch" : "validate_false", result.ToString());
    }

    static SequenceJson? ParseSequenceJson(string json)
    {
        try
        {
            return JsonSerializer.Deserialize(json, LevelJson.Shared.SequenceJson);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
