namespace Pelko.UI;

/// <summary>Asks for a rating and a comment. The answer is empty when the player closes the popup.</summary>
public sealed class RatingBuilder() : PopupBuilder<RatingBuilder, UIRatingView, PelkoRatingProps, RatingResult>("rating", new RatingResult(), "load settings prefab fail!")
{
    protected override void Init(UIRatingView view, PelkoRatingProps props)
    {
        view.Dismissed += Ignore;
        view.Init(props,
            (star, message) => Answer(new RatingResult { isOk = true, star = star, msg = message }),
            (star, message) => Answer(new RatingResult { isSubmit = true, star = star, msg = message }));
        view.ApplyTheme();
    }
}
