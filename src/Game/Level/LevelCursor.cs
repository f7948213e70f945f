using System.Numerics;
using Engine;

namespace QXGame;

/// <summary>Answers a tap with two rings that fade, the outer one growing. Its parent is a rectangle of a canvas.</summary>
public sealed class LevelCursor : Component
{
    public Image inCircleImg = null!;
    public Image outCircleImg = null!;

    /// <summary>The outer ring's size at first and at last, as a part of the inner one's.</summary>
    public float outCircleStartRate = 1;

    /// <inheritdoc cref="outCircleStartRate"/>
    public float outCircleEndRate = 1;

    /// <summary>Seconds until both are gone.</summary>
    public float showTime = 1;

    Tween _showing;

    /// <summary>Begins at a new place, whatever still shows at another.</summary>
    /// <param name="screenPos">In virtual pixels, like <paramref name="range"/>, the inner ring's radius.</param>
    public void ShowAt(Vector2 screenPos, float range)
    {
        _showing.Kill();
        var parent = Node.Parent!.Rect!;
        Node.LocalPosition = new Vector3(parent.FromScreen(screenPos), 0);
        float size = 2 * range / parent.Canvas!.ScaleFactor;
        inCircleImg.Node.Rect!.SetSize(size, size);
        outCircleImg.Node.Rect!.SetSize(size, size);
        Node.Active = true;
        _showing = Tween.Run(this, 0, 1, showTime, static (cursor, part) => cursor.Show(part)).Ease(Ease.OutCubic).OnComplete(Hide);
    }

    public void Hide()
    {
        _showing.Kill();
        Node.Active = false;
    }

    void Show(float part)
    {
        var theme = ThemeManager.Instance;
        inCircleImg.Color = Fade(theme.GetInCircleColor(), part);
        outCircleImg.Color = Fade(theme.GetOutCircleColor(), part);
        outCircleImg.Node.LocalScale = new Vector2(float.Lerp(outCircleStartRate, outCircleEndRate, part));
    }

    static Color Fade(Color color, float part) => color.WithAlpha(color.A * (1 - part));
}
