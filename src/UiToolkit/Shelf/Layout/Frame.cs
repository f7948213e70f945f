using Engine;

namespace Pelko.UI;

/// <summary>A page that reaches from the bottom of the screen up to what a notch leaves. Its rectangle stands in the middle of the screen.</summary>
public sealed class Frame : PelkoUIBase
{
    [At("background")] public Image _background = null!;
    [At("content")] public Rect _contentRect = null!;

    public Rect ContentRect => _contentRect;

    public void UpdateLayout() => UIUtils.FitBelowNotch(rectFrame);

    /// <param name="sprite">Null for none.</param>
    public void SetBackground(Sprite? sprite)
    {
        _background.Sprite = sprite ?? _background.Sprite;
        _background.Color = sprite is null ? Color.Clear : Color.White;
    }
}
