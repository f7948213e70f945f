namespace Pelko;

/// <summary>What the player answered to the question for a rating.</summary>
public sealed class RatingResult
{
    public bool isOk;
    public bool isSubmit;
    public int star;
    public string? msg;
}
