using System.Text.Json.Serialization;

namespace QXGame;

/// <summary>How a board looks in a film. Colours are digits, empty where the palette has none.</summary>
public sealed class UAPreset
{
    public string presetName = "";
    public string backgroundColor = "";

    /// <summary>In the player's folder, and over the colour; empty for none.</summary>
    public string backgroundTextureFile = "";
    public int lineMaterialSetIndex;
    public string lineColor0 = "", lineColor1 = "", lineColor2 = "", lineColor3 = "", lineColor4 = "", lineColor5 = "", lineColor6 = "", lineColor7 = "";
    public float defaultGapBetweenBoardAndScreen;

    /// <summary>All eight.</summary>
    [JsonIgnore]
    public string[] LineColors
    {
        get => [lineColor0, lineColor1, lineColor2, lineColor3, lineColor4, lineColor5, lineColor6, lineColor7];
        init => (lineColor0, lineColor1, lineColor2, lineColor3, lineColor4, lineColor5, lineColor6, lineColor7) =
            (value[0], value[1], value[2], value[3], value[4], value[5], value[6], value[7]);
    }
}

public sealed class UAPresetData
{
    public List<UAPreset> Presets = [];
}
