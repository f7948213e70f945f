using Engine;
using Levels;
using Pelko;
using TQ;

namespace QXGame;

/// <summary>Opens the screen over the board when a level starts, and fades the mask under which the level changes its scene.</summary>
public sealed class UIManager : Singleton<UIManager>
{
    bool _eventsAdded;
    Image _mask = null!;
    CanvasGroup _maskGroup = null!;

    public void Init()
    {
        _mask = Scene.Find("UIRoot/Mask")?.Get<Image>() ?? throw new InvalidOperationException("The boot template has no image 'UIRoot/Mask'");
        _maskGroup = _mask.Get<CanvasGroup>()!;
        AddEvents();
    }

    public void CleanUp()
    {
        if (!_eventsAdded)
            return;
        _eventsAdded = false;
        App.Event.RemoveEventTarget(this);
    }

    void AddEvents()
    {
        if (_eventsAdded)
        {
            Log.W("[UIManager] Events already added, skipping duplicate subscription.");
            return;
        }
        _eventsAdded = true;
        GameEvent.LevelStarted.Add(OnLevelStarted, this);
        GameEvent.PlayLevelComingSoon.Add(OnComingSoon, this);
        GameEvent.InGameMaskFadeIn.Add(FadeIn, this);
        GameEvent.InGameMaskFadeOut.Add(FadeOut, this);
    }

    /// <summary>A screen that is open already learns of the level by itself.</summary>
    static void OnLevelStarted(QxEventLevelStartedParam started)
    {
        if (App.UI.GetUI<InGameView>() is not null)
            return;
        App.UI.OpenSync<InGameView>(new InGameView.InGameViewParams
        {
            levelIndex = started.LevelIndex,
            level = started.Level,
            difficulty = started.Difficulty,
            maxLivesCount = started.MaxLives,
            livesCount = started.LeftLives,
            playEnterAnim = started.PlayEnterAnim,
        });
    }

    static void OnComingSoon()
    {
        if (App.UI.GetUI<InGameView>() is not null)
            return;
        int lives = LevelMisc.GetLevelLives(LevelDifficulty.Normal);
        App.UI.OpenSync<InGameView>(new InGameView.InGameViewParams
        {
            levelIndex = GlobalSettings.Instance.GetLevelMapConfig()?.levelIds.Count ?? 0,
            maxLivesCount = lives,
            livesCount = lives,
            showComingSoon = true,
        });
    }

    void FadeIn(float seconds)
    {
        Tween.KillAll(_maskGroup);
        _maskGroup.Alpha = 0;
        _mask.Enabled = true;
        _maskGroup.FadeTo(1, seconds);
    }

    void FadeOut(float seconds)
    {
        Tween.KillAll(_maskGroup);
        _maskGroup.FadeTo(0, seconds).OnComplete(() => _mask.Enabled = false);
    }
}
