using Engine;

namespace Pelko.UI;

/// <summary>The popup of a <see cref="RatingController"/>. The thanks come softly, and pictures keep their own colours.</summary>
public sealed class UIRatingViewV1 : UIRatingView
{
    protected override bool IsAnimated(int state) => state == RATING_STATE_THANKS;

    protected override void Show(Image image, Sprite sprite)
    {
        base.Show(image, sprite);
        image.Color = Color.White;
    }
}
