using System.Globalization;
using Engine;

namespace QXGame;

/// <summary>Shows what can't be changed: beside the label, or below it when it is long.</summary>
public class ValueRow : ConsoleRow
{
    const float Gap = 6;

    [At("value")] Text _value = null!;
    [At("details")] Text _details = null!;

    string _shown = "";

    /// <summary>For a value beside its label.</summary>
    protected virtual float Room => 340;

    protected override void Show(object? value)
    {
        string text = Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
        if (text == _shown)
            return;
        _value.Value = _shown = text;
        bool isLong = text.Contains('\n') || _value.PreferredSize.X > Room;
        Label.align = isLong ? TextAlign.TopLeft : TextAlign.Left;
        (_value.Value, _details.Value) = isLong ? ("", text) : (text, "");
    }

    protected override float Measure() => base.Measure() + (_details.Value == "" ? 0 : Gap + _details.GetSize(_details.Node.Rect!.Width).Y);
}
