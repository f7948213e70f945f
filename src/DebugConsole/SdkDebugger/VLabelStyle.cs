using Engine;
using QXGame;

namespace Pelko.Debugger;

/// <summary>How a text differs from the usual look of its row. What is left out stays as it is.</summary>
/// <param name="Color">Holds in both themes.</param>
public sealed record VLabelStyle(float? Size = null, FontWeight? Weight = null, Color? Color = null, TextAlign? Align = null)
{
    public void ApplyTo(Text text)
    {
        text.weight = Weight ?? text.weight;
        text.Size = Size ?? text.Size;
        text.Align = Align ?? text.Align;
        if (Color is not { } color)
            return;
        if (text.Get<ThemeText>() is { } theme)
            theme.Enabled = false;
        text.Color = color;
    }
}
