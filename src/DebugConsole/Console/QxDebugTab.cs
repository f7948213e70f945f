namespace QXGame;

/// <summary>The pages of the workbench, in the order of their buttons.</summary>
public enum QxDebugTab
{
    None,
    Level,
    Camera,
    System,
    UI,
    RemoteCfg,
    Operation,
    Audio,
    Hot,
    Misc,
    CatLevel,
    Experience,
    Vibration,
    Reinforcement,
    UA,
    DebugDoc,
    DailyChallenge,
    Count,
}
