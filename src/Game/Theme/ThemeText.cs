using Engine;

namespace QXGame;

/// <summary>Colours the text of its node by the theme, and sets its shadow where the asset says so.</summary>
public sealed class ThemeText : ThemeBaseComponent<ThemeTextColorShadow, ThemeTextColorShadowConfig>
{
    Text? _text;
    Shadow? _shadow;

    protected override void Show(ThemeTextColorShadowConfig config)
    {
        if (themeSo!.changeShadow)
            ShowShadow(config);
        _text ??= Get<Text>()!;
        _text.Color = config.textColor;
    }

    void ShowShadow(ThemeTextColorShadowConfig config)
    {
        _shadow ??= Get<Shadow>() ?? Node.Add<Shadow>();
        _shadow.Enabled = config.shadowEnable;
        _shadow.Color = config.shadowColor;
        _shadow.Distance = config.effectDistance;
    }
}
