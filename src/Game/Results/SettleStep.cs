using Engine;
using Levels;
using Pelko;
using TQ;

namespace QXGame;

/// <summary>What every result view ends with: it fades, a question for a rating or an advertisement, and then the next level.</summary>
public static class SettleStep
{
    const float FadeOutSeconds = 0.3f;

    /// <summary>A view that was closed otherwise meanwhile leads to no next level.</summary>
    public static void Run(PlayView view, AdsScene scene)
    {
        new Sequence(view).Append(view.Root!.GetOrAddComponent<CanvasGroup>().FadeTo(0, FadeOutSeconds)).OnComplete(Decide);

        void Decide()
        {
            GameEvent.AdStep.Raise(new AdNews(AdMoment.SettleEnds));
            if (RatingManager.Instance.TryShowRating())
            {
                GameEvent.AdStep.Raise(new AdNews(AdMoment.Decided, scene, "rating_prompt"));
                App.UI.OpenSync<RateUIView>((Action)Close);
            }
            else if (LevelMisc.WasSettleRewardedWatched())
            {
                GameEvent.AdStep.Raise(new AdNews(AdMoment.Decided, scene, "settle_rewarded_watched"));
                Close();
            }
            else
            {
                QxAdsManager.Instance.ShowInterstitial(scene, _ => Close());
            }
        }

        void Close()
        {
            if (view.IsAlive())
                App.UI.Close(view.GetType(), static () => GameEvent.EnterNextLevel.Raise(EventTiming.Queued));
        }
    }
}
