using Engine;
using Levels;

namespace QXGame;

/// <summary>Looks and timings of the screens.</summary>
public sealed class UISetting
{
    public MainPageParams mainPageParams = new();
    public InGameParams inGameParams = new();
    public DailyChallengeParams dailyChallengeParams = new();
    public LevelSuccess levelSuccess = new();
    public FrameEffectPopupParams levelLoseLives = new();

    /// <summary>Banners of hard and super hard.</summary>
    public LevelDifficultyEffectPopupParams[]? levelDifficultyPops;
    public HintButtonTime hintButtonTime = new();
}

public sealed class MainPageParams
{
    public static readonly IReadOnlyDictionary<LevelDifficulty, string> DifficultyFrameContext = new Dictionary<LevelDifficulty, string>
    {
        [LevelDifficulty.Hard] = "HARD",
        [LevelDifficulty.SuperHard] = "SUPER HARD",
    };

    /// <summary>A text's key or the text itself.</summary>
    public string levelNameFormat = "main_page/level";

    /// <summary>The play button's sprite for each difficulty.</summary>
    public List<Sprite> difficultyButtonBg = [];
    public List<Color> difficultyLabelColor = [];

    /// <summary>Of the word on the tag at the play button's edge; the first is never seen.</summary>
    public List<Color> difficultyTagColor = [];
    public Sprite? lockDailyBg;
    public Sprite? unlockDailyBg;
    public Sprite? lockCalendarSprite;
    public Sprite? unlockCalendarSprite;
    public Color lockDailyChallengeTitleColor;
    public Color unlockDailyChallengeTitleColor;
}

public sealed class InGameParams
{
    public static readonly IReadOnlyDictionary<LevelDifficulty, string> DifficultyContext = new Dictionary<LevelDifficulty, string>
    {
        [LevelDifficulty.Normal] = "NORMAL",
        [LevelDifficulty.Hard] = "HARD",
        [LevelDifficulty.SuperHard] = "SUPER HARD",
    };

    /// <summary>A text's key or the text itself.</summary>
    public string levelNameFormat = "in_game/level";
}

public sealed class DailyChallengeParams
{
    public Color selectableLabelColor;
    public Color unselectableLabelColor;
    public Color unselectedProgressColor;
    public Color selectedProgressColor;
    public Color unselectedCurProgressColor;
    public Color selectedCurProgressColor;

    // A trophy for each month.
    public Sprite[] grayTrophies = [];
    public Sprite[] goldTrophies = [];
    public Sprite[] lockTrophies = [];

    /// <summary>A stitch for each day, of months with 28 to 31 days.</summary>
    public Sprite[] monthRings = [];
}

/// <summary>Seconds of the success popup.</summary>
public sealed class LevelSuccess
{
    public float bgFadeDuration = 0.2f;
    public float autoClose = 1;
    public float catWalkByStartInterval = 0.6f;
}

/// <summary>The flash at the screen's edge when a life is lost.</summary>
public sealed class FrameEffectPopupParams
{
    /// <summary>The word's key or the word itself.</summary>
    public string context = "";
    public Color fontColor;
    public Sprite? mask;
    public Color maskColor;
    public float showDuration = 1;
}

public sealed class LevelDifficultyEffectPopupParams
{
    public Sprite? contextSprite;

    /// <summary>Name of the sprite that exists once for each language.</summary>
    public string contextSpritePath = "";
    public Color arrowColor;
}

/// <summary>Seconds in which the hint button swings out and settles.</summary>
public sealed class HintButtonTime
{
    public float hintOutDuration = 0.5f;
    public float hintElasticDuration = 0.3f;
}
