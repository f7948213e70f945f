using Levels;

namespace QXGame;

/// <summary>Which packaged sequence the main line takes unless told otherwise.</summary>
public sealed class MainLineSetting
{
    public string defaultSequenceName = "LevelMapSetting";
}

/// <summary>One packaged sequence of levels.</summary>
public sealed class LevelMapSetting
{
    public LevelMapConfig levelMapConfig = new();
}

public sealed class DailyChallengeSetting
{
    /// <summary>First month that the calendar shows, as yyyymm; 0 shows only the present one.</summary>
    public int launchYearMonth;
    public string levelAssetPrefix = "";
    public string defaultSequenceName = "";

    /// <summary>Levels that are bound to one day.</summary>
    public List<SpecialLevel> specialLevels = [];
}

public sealed class SpecialLevel
{
    /// <summary>The day as yyyymmdd.</summary>
    public int dateKey;
    public int levelId;
}

/// <summary>Times of the trapped cats' scenes, in seconds.</summary>
public sealed class CatSavingSetting
{
    public float enterAnimationInterval = 0.3f;
    public float enterMaskFadeInOutDuration = 0.2f;
    public float trappedAnimationDuration = 1.8f;
    public float walkAnimationDuration = 1.6f;
    public float trappedAnimationAudioInterval = 1;
    public float walkAnimationAudioInterval = 1;
}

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

/// <summary>The folders of the loop levels, one for each difficulty.</summary>
public sealed class LoopLevelPoolSetting
{
    public List<LoopLevelPool> poolPaths = [];
}

public sealed class LoopLevelPool
{
    public LevelDifficulty difficulty;
    public string path = "";
}

/// <summary>Every cat that a level may hold.</summary>
public sealed class SpritesOnLevelSettings
{
    public List<LevelSpriteSetting> levelSprites = [];
    Dictionary<int, LevelSpriteSetting>? _byId;

    /// <returns>Null for an id that the catalogue lacks.</returns>
    public LevelSpriteSetting? GetLevelSpriteSetting(int id)
    {
        _byId ??= levelSprites.ToDictionary(sprite => sprite.id);
        return _byId.GetValueOrDefault(id);
    }
}
