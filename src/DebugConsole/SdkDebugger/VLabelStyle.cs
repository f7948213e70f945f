using Engine;
using QXGame;

namespace Pelko.Debugger;

/// <summary>How a text differs from the usual look of its row. What is left out stays as it is.</summary>
/// <param name="Color">Holds in both themes.</param>
/// <param name="IsItalic">Letters that the game's own font lacks stay upright.</param>
public sealed record VLabelStyle(float? Size = null, TextWeight? Weight = null, Color? Color = null, TextAlign? Align = null, bool IsItalic = false)
{
    public void ApplyTo(Text text)
    {
        text.weight = Weight ?? text.weight;
        text.Size = Size ?? text.Size;
        text.Align = Align ?? text.Align;
        if (IsItalic)
            text.Font = Font.Of(text.weight).Slanted;
        if (Color is not { } color)
            return;
        if (text.Get<ThemeText>() is { } theme)
            theme.Enabled = false;
        text.Color = color;
    }
}
