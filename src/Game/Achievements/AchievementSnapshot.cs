using Pelko;

namespace QXGame;

/// <summary>How far the player is with an achievement.</summary>
public sealed record AchievementSnapshot(Achievement Achievement, int Progress, bool Unlocked);
