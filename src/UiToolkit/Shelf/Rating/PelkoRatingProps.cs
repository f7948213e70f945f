namespace Pelko.UI;

/// <summary>What the rating popup says.</summary>
public sealed class PelkoRatingProps() : PopupProps("rating/pelko_rating_v2")
{
    public AutoSizeTextProps? step1Title;
    public AutoSizeTextProps? thankYouTitle;
    public AutoSizeTextProps? thankYouSummary;

    /// <summary>For up to three stars.</summary>
    public AutoSizeTextProps step2BadTitle = new();
    public AutoSizeTextProps step2BadSummary = new();
    public AutoSizeTextProps step2GoodTitle = new();
    public AutoSizeTextProps step2GoodSummary = new();

    /// <summary>What the field for the comment says while it is empty.</summary>
    public string inputHint = "";
    public PelkoButtonProps? submitButtonText;
    public PelkoButtonProps? thankYouButtonText;
}
