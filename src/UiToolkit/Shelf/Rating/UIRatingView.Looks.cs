using Engine;

namespace Pelko.UI;

public partial class UIRatingView
{
    /// <summary>Gives it other pictures. Where there is none, the template's stays.</summary>
    /// <param name="contentBackground">Lies behind the pictures and the comment.</param>
    public void SetSprite(
        Sprite? panelBackground, Sprite? contentBackground = null, Sprite? starOn = null, Sprite? starOff = null, Sprite? thumb = null, Sprite? heart = null, Sprite? close = null,
        Sprite? submit = null, Sprite? submitOutline = null, Sprite? ok = null, Sprite? okOutline = null)
    {
        foreach (var (image, sprite) in ((Image, Sprite?)[])
            [
                (backgroundImage, panelBackground), (iconThumbImg, contentBackground), (iconHeartImg, contentBackground), (inputMsgImg, contentBackground),
                (iconThumbChildImage, thumb), (iconHeartChildImage, heart), (closeIcon, close),
                (submitBtn.backgroundImage, submit), (btnSubmitOutlineImage, submitOutline), (okBtn.backgroundImage, ok), (btnOkOutlineImage, okOutline),
            ])
        {
            if (sprite is not null)
                Show(image, sprite);
        }
        foreach (var stars in (UIRatingStars[])[uiStars1, uiStars2])
            stars.SetStarsImg(starOn, starOff);
    }

    /// <summary>Takes on the theme that is shown.</summary>
    public void ApplyTheme()
    {
        if (PelkoTheme.Instance.Current is not { ratingTheme: var look, iconScheme: var icons })
            return;
        SetSprite(
            PelkoApp.LoadSprite(look.rootImageSource), look.ratingContentBackground, look.ratingStarsFull, look.ratingStarsEmpty, look.ratingStep1ImageSource, look.thankYouImageSource,
            icons.closeIcon);
        inputMsgImg.Sprite = PelkoApp.LoadSprite(look.inputImageSource) ?? inputMsgImg.Sprite;
        foreach (var text in Texts)
            text.fontColor = look.normalTextColor;
    }

    protected virtual void Show(Image image, Sprite sprite) => image.Sprite = sprite;
}
