using System.Numerics;
using Engine;

namespace Pelko.UI;

/// <summary>A page that reaches from the bottom of the screen up to what a notch leaves. Its rectangle stands in the middle of the screen.</summary>
public sealed class Frame : PelkoUIBase
{
    [At("background")] public Image _background = null!;
    [At("content")] public Rect _contentRect = null!;

    public Rect ContentRect => _contentRect;

    public void Init() => UpdateLayout();

    public void UpdateLayout()
    {
        float scale = 1 / (rectFrame.Canvas?.ScaleFactor ?? 1);
        var safe = Screen.SafeArea;
        rectFrame.AnchoredPosition = new Vector2(0, (safe.Bottom - Screen.Height) / 2) * scale;
        rectFrame.SetSize(safe.Width * scale, safe.Bottom * scale);
    }

    /// <param name="sprite">Null for none.</param>
    public void SetBackground(Sprite? sprite)
    {
        _background.Sprite = sprite ?? _background.Sprite;
        _background.Color = sprite is null ? Color.Clear : Color.White;
    }
}
