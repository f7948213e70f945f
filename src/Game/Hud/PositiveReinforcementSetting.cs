namespace QXGame;

/// <summary>When a player is praised in play. Times are seconds.</summary>
public sealed class PositiveReinforcementSetting
{
    public float baseTimeSpacing = 2;
    public int sharpEyeLimit = 8;
    public float sharpEyeTimeThreshold = 10;
    public float onFireTimeLimit = 2;
    public int onFireCountLimit = 4;
    public float segmentEffectOffset = 80;
}
