namespace Pelko;

/// <summary>What the player answered to a question with two ways.</summary>
public enum AlertDialogResult
{
    Positive,
    Negative,

    /// <summary>Closed without an answer.</summary>
    Ignore,
}

/// <inheritdoc cref="AlertDialogResult"/>
public enum StandardDialogResult
{
    Positive,

    /// <summary>No dialog gives it.</summary>
    Negative,
    Secondary,

    /// <inheritdoc cref="AlertDialogResult.Ignore"/>
    Ignore,
}
