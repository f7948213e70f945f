namespace QXGame;

/// <summary>Tells that another level was taken for one that could not be played.</summary>
/// <param name="PlaySlot">The level's number as the player sees it.</param>
/// <param name="ReplacementLevelId">Empty when there was no replacement.</param>
/// <param name="Cause">"not_ready" or "load_failed".</param>
public readonly record struct DeliveryFallbackSelectionInfo(
    string Track, string SequenceId, string PlaySlot, int ExpectedLevelId, string ReplacementType, string ReplacementLevelId, string Cause);
