using System.Diagnostics.CodeAnalysis;
using Engine;
using Pelko;

namespace QXGame;

/// <summary>Keeps named looks of the board for later runs. Spaces around a name don't count, and a blank one means nothing.</summary>
public static class UAPresetStorage
{
    public const string DataKey = "QXGame.UAPreset.Data", LastPresetNameKey = "QXGame.UAPreset.LastPresetName";

    /// <summary>Where a text goes that can't be read, so that somebody may still mend it.</summary>
    public const string DamagedDataKey = "QXGame.UAPreset.DamagedData";

    /// <summary>Takes the place of the preset that has the name already.</summary>
    public static void Save(string presetName, UAPreset preset)
    {
        preset.presetName = presetName.Trim();
        if (preset.presetName == "")
            return;
        var data = LoadData();
        int place = data.Presets.FindIndex(former => former.presetName == preset.presetName);
        if (place < 0)
            data.Presets.Add(preset);
        else
            data.Presets[place] = preset;
        Preferences.Set(DataKey, Json.Write(data));
        SetLastPresetName(preset.presetName);
    }

    public static UAPresetData LoadData()
    {
        string text = Preferences.GetString(DataKey);
        if (text == "")
            return new UAPresetData();
        try
        {
            return Json.Read<UAPresetData>(text, DataKey);
        }
        catch (FormatException fault)
        {
            Log.W($"The presets are put aside as {DamagedDataKey}: {fault.Message}");
            Preferences.Set(DamagedDataKey, text);
            Preferences.Delete(DataKey);
            Preferences.Save();
            return new UAPresetData();
        }
    }

    public static bool TryLoad(string presetName, [NotNullWhen(true)] out UAPreset? preset)
    {
        string name = presetName.Trim();
        preset = name == "" ? null : LoadData().Presets.Find(preset => preset.presetName == name);
        return preset is not null;
    }

    /// <returns>Whether there was one.</returns>
    public static bool Delete(string presetName)
    {
        string name = presetName.Trim();
        var data = LoadData();
        if (name == "" || data.Presets.RemoveAll(preset => preset.presetName == name) == 0)
            return false;
        Preferences.Set(DataKey, Json.Write(data));
        Preferences.Save();
        return true;
    }

    public static IEnumerable<string> GetPresetNames() =>
        LoadData().Presets.Select(static preset => preset.presetName).Where(static name => name != "");

    /// <summary>The one that was saved or loaded last, even if it was deleted since.</summary>
    public static string GetLastPresetName() => Preferences.GetString(LastPresetNameKey);

    public static void SetLastPresetName(string presetName)
    {
        Preferences.Set(LastPresetNameKey, presetName);
        Preferences.Save();
    }
}
