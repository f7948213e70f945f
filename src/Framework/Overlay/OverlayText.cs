using System.Numerics;
using Engine;

namespace TQ;

/// <summary>Lines in a dark box over the game, measured in pixels of the screen. It takes no touches.</summary>
public sealed class OverlayText : Component
{
    /// <summary>On a screen that is 1080 pixels across.</summary>
    const float DefaultSize = 36;

    /// <summary>More between two lines than the letters need.</summary>
    const float LineGap = 4;

    [At("box")] Rect _box = null!;
    [At("box/text")] Text _text = null!;

    /// <summary>Without any text there is no box.</summary>
    public string Value
    {
        get => _text.Value;
        set
        {
            _text.Value = value;
            _box.Node.Active = value != "";
        }
    }

    public Color Color
    {
        get => _text.Color;
        set => _text.Color = value;
    }

    /// <summary>Height of the letters.</summary>
    public float Size
    {
        get => _text.Size;
        set
        {
            _text.lineSpacing = 1;
            _text.Size = value;
            _text.lineSpacing += LineGap / _text.PreferredSize.Y;
            _box.Rebuild();
        }
    }

    /// <summary>How far the box stands from the left and the top of the screen.</summary>
    public Vector2 Place
    {
        get => _box.AnchoredPosition * new Vector2(1, -1);
        set => _box.AnchoredPosition = value * new Vector2(1, -1);
    }

    /// <summary>Opens one in the upper left corner of what no notch covers.</summary>
    public static OverlayText Open(string name) => Packages.LoadResource<Template>("Overlay").Instantiate(null, name).Get<OverlayText>()!;

    /// <summary>Moves the box to the lower right corner, where pages have no buttons. From there it grows to the left and up.</summary>
    public void DockBelow()
    {
        (_box.AnchorMin, _box.AnchorMax, _box.Pivot) = (Vector2.UnitX, Vector2.UnitX, Vector2.UnitX);
        Place = new Vector2(Screen.SafeArea.Right - Screen.Width, -Screen.SafeArea.Top);
    }

    protected override void OnWake()
    {
        Value = "";
        Size = MathF.Round(Math.Min(Screen.Width, Screen.Height) / 1080f * DefaultSize);
        Place = new Vector2(Screen.SafeArea.Left, Screen.Height - Screen.SafeArea.Bottom);
    }
}
