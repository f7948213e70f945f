using System.Numerics;
using Engine;
using Pelko;

namespace QXGame;

public sealed partial class LevelWorld
{
    /// <summary>Points the player to an arrow that can leave now, if there is one. One that is still on its way is pointed at once it rests.</summary>
    public void PlayRemovableHint()
    {
        // A hint would take the camera's entry away, and the level would wait for it for ever.
        if (IsLevelSwitching)
            return;
        if (FindRemovableSegment() is not { } segment)
        {
            Log.I("Removable segment id is invalid");
            return;
        }
        if (segment.State != SegmentState.Idle)
        {
            HintOnceAtRest(segment, LevelContext.Instance!).Forget();
            return;
        }
        GameEvent.LevelUseHint.Raise(CurrentLevel!);
        segment.BeHinted();
        levelCamera.PlayHint(segment.WorldPos, segment.PlayHintAni);
    }

    /// <summary>Shows what a hint looks like at <see cref="GhostSegment.testProgress"/>, standing still; at 0 nothing.</summary>
    public void TestHint()
    {
        if (levelSegments.GhostSegment.testProgress > 0 && FindRemovableSegment() is { } segment)
            segment.TestHintAni();
        else
            levelSegments.GhostSegment.Stop();
    }

    /// <summary>Shows or hides the rays of all arrows.</summary>
    public void ShowAllHintLine(bool show)
    {
        gridBoard.ShowAllHintLine(show);
        if (show)
            GameEvent.OpenLevelHashLines.Raise();
    }

    /// <summary>Seconds since the player's last progress.</summary>
    public float GetThinkingTime() => _levelHint?.GetThinkingTime() ?? 0;

    /// <inheritdoc cref="LevelCursor.ShowAt"/>
    public void ShowCursor(Vector2 screenPosition, float range) => LevelPlayHelp.Instance.ShowCursor(screenPosition, range);

    public void ShowComingSoon() => GameEvent.PlayLevelComingSoon.Raise();

    async Task HintOnceAtRest(ArrowSegment segment, LevelContext context)
    {
        await Clock.Until(() => segment.State == SegmentState.Idle);
        if (context == LevelContext.Instance)
            PlayRemovableHint();
    }

    /// <summary>An arrow at rest that no hint has shown yet, else any other at rest, else one on its way, else null. All of them can leave.</summary>
    ArrowSegment? FindRemovableSegment()
    {
        if (LevelContext.Instance is not { } context)
            return null;
        List<ArrowSegment> hinted = [];
        ArrowSegment? moving = null;
        foreach (int id in context.RemainingSegments)
        {
            if (GetSegmentById(id) is not { } segment || !context.IsSegmentRemovable(id))
                continue;
            if (segment.State != SegmentState.Idle)
                moving = segment;
            else if (!segment.IsHinted)
                return segment;
            else
                hinted.Add(segment);
        }
        return hinted.Count > 0 ? ListUtil.RandomOne(hinted, (int)Clock.Frame) : moving;
    }
}
