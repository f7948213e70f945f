using System.Numerics;
using Engine;
using Pelko;

namespace QXGame;

public sealed partial class LevelWorld
{
    /// <summary>Points the player to an arrow that can leave now, if there is one.</summary>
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
        GameEvent.LevelUseHint.Raise(CurrentLevel!);
        segment.BeHinted();
        levelCamera.PlayHint(segment.WorldPos, segment.PlayHintAni);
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

    /// <summary>An arrow that no hint has shown yet, else any of those that can leave, else null.</summary>
    ArrowSegment? FindRemovableSegment()
    {
        if (LevelContext.Instance is not { } context)
            return null;
        List<ArrowSegment> hinted = [];
        foreach (int id in context.RemainingSegments)
        {
            if (GetSegmentById(id) is not { } segment || !context.IsSegmentRemovable(id))
                continue;
            if (!segment.IsHinted)
                return segment;
            hinted.Add(segment);
        }
        return hinted.Count > 0 ? ListUtil.RandomOne(hinted, (int)Clock.Frame) : null;
    }
}
