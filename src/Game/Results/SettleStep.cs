using Engine;
using TQ;

namespace QXGame;

/// <summary>What every result view ends with: a question for a rating or an advertisement, and then the next level.</summary>
public static class SettleStep
{
    /// <summary>To be called once the view has faded. A view that was closed otherwise meanwhile leads to no next level.</summary>
    public static void Run<TView>(TView view, AdsScene scene) where TView : QxUIView
    {
        GameEvent.AdStep.Raise(new AdNews(AdMoment.SettleEnds));
        if (RatingManager.Instance.TryShowRating())
        {
            GameEvent.AdStep.Raise(new AdNews(AdMoment.Decided, scene, "rating_prompt"));
            App.UI.OpenSync<RateUIView>((Action)Close);
            return;
        }
        QxAdsManager.Instance.ShowInterstitial(scene, _ => Close());

        void Close()
        {
            if (view.IsAlive())
                App.UI.Close<TView>(static () => GameEvent.EnterNextLevel.Raise(EventTiming.Queued));
        }
    }
}
