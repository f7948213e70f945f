using System.Numerics;
using Engine;

namespace QXGame;

/// <summary>A second picture of an arrow that swells and fades twice, to point the player at it.</summary>
public sealed class GhostSegment : Component
{
    public ArrowSegmentView view = null!;
    public CanvasGroup group = null!;
    public float ghostAlphaStart = 1;
    public float ghostAlphaEnd;

    /// <summary>The part of a pulse that <see cref="Test"/> shows.</summary>
    public float testProgress;

    ArrowSegmentView? _arrow;
    float _headScale, _lineWidth;

    /// <summary>Begins anew, also while it still points at another arrow.</summary>
    /// <param name="points">The arrow's, head first, in the world.</param>
    public void Play(ArrowSegmentView arrow, ReadOnlySpan<Vector2> points, Color color)
    {
        Begin(arrow, points, color);
        VibrationKit.Double();
        float duration = GlobalSettings.Instance.LevelSetting.levelLineHintParma.duration;
        Tween.Run(this, 0, 1, duration, static (ghost, part) => ghost.Show(part)).Ease(Ease.Linear).Loop(2).OnComplete(Clear);
        Tween.Wait(this, duration, VibrationKit.Double);
    }

    /// <summary>Stands still at one moment of its pulse, for whoever turns its look.</summary>
    /// <inheritdoc cref="Play"/>
    public void Test(ArrowSegmentView arrow, ReadOnlySpan<Vector2> points, Color color)
    {
        Begin(arrow, points, color);
        Show(testProgress);
    }

    /// <summary>Ends the pointing if it is at this arrow, which is about to leave.</summary>
    public void StopOver(ArrowSegmentView arrow)
    {
        if (_arrow == arrow)
            Stop();
    }

    public void Stop()
    {
        Tween.KillAll(this);
        Clear();
    }

    void Begin(ArrowSegmentView arrow, ReadOnlySpan<Vector2> points, Color color)
    {
        Stop();
        (_arrow, _headScale, _lineWidth) = (arrow, arrow.HeadScale, arrow.LineWidth);
        view.SetPoints(points);
        view.SetColor(color.WithAlpha(1));
        Node.Active = true;
    }

    void Clear()
    {
        _arrow = null;
        view.Clear();
        Node.Active = false;
    }

    void Show(float part)
    {
        var setting = GlobalSettings.Instance.LevelSetting.levelLineHintParma;
        view.SetWidth(_headScale * float.Lerp(1, setting.headScale, part), _lineWidth * float.Lerp(1, setting.lineScale, part));
        group.Alpha = float.Lerp(ghostAlphaStart, ghostAlphaEnd, part);
    }
}
