namespace QXGame;

/// <summary>Which packaged sequence the main line takes unless told otherwise.</summary>
public sealed class MainLineSetting
{
    public string defaultSequenceName = "LevelMapSetting";
}
