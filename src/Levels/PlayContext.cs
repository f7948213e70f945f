namespace Levels;

/// <summary>What a run of play is about: every level from entering play until leaving it.</summary>
/// <param name="Resume">In the main line: go on where the player stopped, not at the first level.</param>
public sealed record PlayContext(GameMode Mode, bool Resume)
{
    public static PlayContext MainResume() => new(GameMode.Main, true);
    public static PlayContext MainFresh() => new(GameMode.Main, false);
    public static PlayContext Daily() => new(GameMode.Daily, false);
    public static PlayContext Test() => new(GameMode.Test, false);
}
