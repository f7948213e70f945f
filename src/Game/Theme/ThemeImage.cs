using Engine;

namespace QXGame;

/// <summary>Colours the image of its node by the theme, and changes its sprite where the asset says so.</summary>
public sealed class ThemeImage : ThemeBaseComponent<ThemeSpriteColor, ThemeSpriteColorConfig>
{
    Image? _image;

    protected override void Show(ThemeSpriteColorConfig config)
    {
        _image ??= Get<Image>()!;
        if (themeSo!.switchSprite)
            _image.Sprite = config.sprite;
        _image.Color = config.color;
    }
}
