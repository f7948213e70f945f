using Engine;

namespace QXGame;

/// <summary>Colours the caret of its node's text field by the theme.</summary>
public sealed class ThemeInputFieldCaretColor : ThemeBaseComponent<ThemeColor, ThemeColorConfig>
{
    TextField? _inputField;

    protected override void Show(ThemeColorConfig config)
    {
        _inputField ??= Get<TextField>()!;
        _inputField.CaretColor = config.color;
    }
}
