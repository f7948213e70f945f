using System.Drawing;
using System.Numerics;
using Engine;

namespace QXGame;

public sealed partial class LevelCamera
{
    const float ShakeSeconds = 0.5f;

    /// <summary>The latest entry or move. A new one stops it, and then its callback never runs.</summary>
    Sequence? _levelTween;

    static LevelSetting Setting => GlobalSettings.Instance.LevelSetting;

    /// <summary>Puts the camera before the level, with its entry when asked for and when the level has one.</summary>
    /// <param name="enterDone">Runs once the camera is in place, maybe before this returns.</param>
    public void FocusView(bool playEnter, Action? enterDone)
    {
        var framing = Framing;
        Place = framing.BoardCentre + new Vector2(0, _cameraPosOffsetY);
        bool isGrowing = framing.HasPhase2 || framing.EnterAnimGridScale < framing.MinGridScaler;
        if (playEnter && isGrowing)
        {
            PlayEnter(enterDone);
            return;
        }
        CurrentGridScale = framing.HasPhase2 ? framing.EnterAnimGridScale1 : Math.Max(framing.EnterAnimGridScale, framing.MinGridScaler);
        enterDone?.Invoke();
    }

    /// <summary>Glides to a place and a scale; from its begin on the player's own push has no effect any more.</summary>
    /// <param name="centerPos">What comes to stand in the middle of the free part of the screen.</param>
    public void FocusTo(Vector2 centerPos, float targetGridScale, float duration, Action? onComplete = null, Ease scaleEase = Ease.Linear)
    {
        _velocity = _moveSpringVelocity = Vector2.Zero;
        _zoomOutOfRange = false;
        var start = Place - new Vector2(0, _cameraPosOffsetY);
        Animate(onComplete)
            .Append(Tween.Run(this, start, centerPos, duration, static (camera, centre) => camera.CentreOn(centre)).Ease(Ease.OutCubic))
            .Join(Scale(_currentGridScale, targetGridScale, duration).Ease(scaleEase));
    }

    /// <summary>Shows the whole board, as for the level's ending.</summary>
    public void PlayEnding() => FocusTo(Framing.BoardCentre, Framing.EndAnimGridScale, Setting.endingCameraAnimDuration);

    /// <summary>Goes to the hinted arrow.</summary>
    public void PlayHint(Vector2 centerPos, Action? onComplete) => PointAt(centerPos, Operation.HintGridScaler, onComplete);

    /// <summary>Brings a point of the board to the middle, or as near as the board may rest in the player's range of scales.</summary>
    public void PointAt(Vector2 point, float gridScale, Action? onComplete = null)
    {
        float scale = Math.Clamp(gridScale, Framing.MinGridScaler, Framing.MaxGridScaler);
        var view = _safeViewRect.Size * (_currentGridScale / scale);
        FocusTo(point + GetWayBack(new RectangleF(new PointF(point - view.ToVector2() / 2), view)), scale, Setting.hintAnimDuration, onComplete);
    }

    public void ShakeWhenFailed() => Node.Shake(ShakeSeconds, 1);

    /// <summary>The level as it was at first, as high as <see cref="screenShotRtSize"/>, transparent between the arrows. The caller disposes it.</summary>
    public Texture TakeScreenShot()
    {
        var board = Framing.BoardRect;
        screenShotCamera.Node.Position = new Vector3(Framing.BoardCentre, levCamera.Node.Position.Z);
        screenShotCamera.Size = board.Height / 2;
        return screenShotCamera.Render((int)MathF.Ceiling(board.Width * screenShotRtSize / board.Height), screenShotRtSize);
    }

    void PlayEnter(Action? enterDone)
    {
        var framing = Framing;
        if (!framing.HasPhase2)
        {
            Animate(enterDone).Append(Scale(framing.EnterAnimGridScale, framing.MinGridScaler, Setting.enterAnimDuration4));
            return;
        }
        Animate(null)
            .Append(Scale(framing.EnterAnimGridScale0, framing.EnterAnimGridScale1, Setting.enterAnimDurationPhase0))
            .Wait(Setting.enterAnimDurationPhase1)
            .Call(() => FocusTo(framing.EnterAnimFocusPos, framing.EnterAnimGridScale2, Setting.enterAnimDurationPhase2, enterDone, Ease.OutCubic));
    }

    Sequence Animate(Action? done)
    {
        StopAnimation();
        _levelTween = new Sequence(this).OnComplete(() =>
        {
            _levelTween = null;
            done?.Invoke();
        });
        return _levelTween;
    }

    void StopAnimation()
    {
        var running = _levelTween;
        _levelTween = null;
        running?.Kill();
    }

    Tween Scale(float from, float to, float seconds) =>
        Tween.Run(this, from, to, seconds, static (camera, scale) => camera.CurrentGridScale = scale).Ease(Ease.Linear);

    void CentreOn(Vector2 centre)
    {
        Place = centre + new Vector2(0, _cameraPosOffsetY);
        UpdateSafeViewRect();
    }
}
