using Engine;

namespace Pelko.UI;

/// <summary>
/// The popup of a <see cref="RatingController"/>. The thanks come softly, pictures keep their own colours, and stars count from the first
/// on, whatever their template says.
/// </summary>
public sealed class UIRatingViewV1 : UIRatingView
{
    protected override void OnWake()
    {
        base.OnWake();
        foreach (var stars in (UIRatingStars[])[uiStars1, uiStars2])
        {
            foreach (var (i, star) in stars.Node.GetAll<UIRatingStarItem>().Index())
                star.Id = i + 1;
        }
    }

    protected override bool IsAnimated(int state) => state == RATING_STATE_THANKS;

    protected override void Show(Image image, Sprite sprite)
    {
        base.Show(image, sprite);
        image.Color = Color.White;
    }
}
