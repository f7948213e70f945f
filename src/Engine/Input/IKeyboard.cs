using System.Drawing;

namespace Engine;

[Flags]
public enum Modifiers
{
    None = 0,
    Shift = 1,
    Control = 2,
    Alt = 4,

    /// <summary>The Windows key, or Cmd.</summary>
    System = 8,
}

/// <summary>A key that went down.</summary>
/// <param name="Repeats">It has been held for a while and counts once more.</param>
public readonly record struct KeyPress(Key Key, Modifiers Modifiers = Modifiers.None, bool Repeats = false)
{
    public bool HasShift => Modifiers.HasFlag(Modifiers.Shift);

    /// <summary>Ctrl, or Cmd on macOS. Ctrl with Alt is how some systems report AltGr, which types letters.</summary>
    public bool IsCommand => Modifiers.HasFlag(OperatingSystem.IsMacOS() ? Modifiers.System : Modifiers.Control) && !Modifiers.HasFlag(Modifiers.Alt);

    /// <summary>Ctrl, or Alt on macOS: arrows go by whole words.</summary>
    public bool GoesByWords => Modifiers.HasFlag(OperatingSystem.IsMacOS() ? Modifiers.Alt : Modifiers.Control);
}

/// <summary>Hears all keys while <see cref="Input.Keyboard"/> names it. A letter comes as a key first and then as text.</summary>
public interface IKeyboard
{
    /// <summary>
    /// Where the next letter will appear, in virtual pixels: an input method opens its list beside it. Null hears keys alone, and
    /// no text.
    /// </summary>
    RectangleF? Caret => null;

    void OnKey(KeyPress press);

    void OnText(string text) { }

    /// <summary>What an input method has made of the keys so far; "" when it is done. Comes anew with every change.</summary>
    /// <param name="caret">Where in it the player is.</param>
    void OnComposed(string text, int caret) { }

    /// <summary>The keyboard belongs to somebody else now, or to nobody.</summary>
    void OnKeyboardLost() { }
}
