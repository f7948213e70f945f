using Engine;
using Levels;

namespace QXGame;

/// <summary>What <see cref="LevelMisc"/> knows only while the game runs.</summary>
public static class LevelMiscInGame
{
    const float TopInsetSlack = 16;
    const float BottomGap = 64;

    extension(LevelMisc)
    {
        /// <summary>Pixels at the upper edge that the interface hides from the board.</summary>
        public static float LevelInGameUiTopPixelHeight =>
            Math.Max(Screen.Height - Screen.SafeArea.Height - Screen.SafeArea.Y - TopInsetSlack, 0)
            + GlobalSettings.Instance.LevelSetting.levelUiTopHeight;

        /// <summary>Pixels at the lower edge that the interface hides from the board.</summary>
        public static float LevelInGameUiBottomPixelHeight => UIUtil.GetBannerHeightPx() + BottomGap;

        /// <summary>The coins for winning a level of this difficulty.</summary>
        public static long GetLevelRewardCoins(LevelDifficulty difficulty)
        {
            var coins = RemoteConfigsManager.Instance.GetConfig<CoinConfig>();
            return difficulty switch
            {
                LevelDifficulty.Hard => coins.coinreward_hard_lv_count,
                LevelDifficulty.SuperHard => coins.coinreward_superhard_lv_count,
                _ => coins.coinreward_lv_count,
            };
        }

        /// <summary>The coins for winning the level being played. The first answer holds for the whole level.</summary>
        public static long GetSettleRewardCoins()
        {
            var context = LevelContext.Instance;
            if (context?.SettleRewardCoins is { } known)
                return known;

            long coins = LevelMisc.GetExplicitSettleRewardCoins(context?.Extra);
            if (coins < 0)
                coins = LevelMisc.GetLevelRewardCoins(context?.LevelConfig.difficulty ?? LevelDifficulty.Normal);
            if (context is not null)
                context.SettleRewardCoins = coins;
            return coins;
        }

        /// <summary>The coins offered for watching an advertisement after the level being played.</summary>
        public static long GetSettleRewardRvCoins() => LevelMisc.GetSettleRewardRvCoins(LevelContext.Instance?.Extra);

        public static void MarkSettleRewardedWatched()
        {
            if (LevelContext.Instance is { } context)
                context.RewardedWatched = true;
        }

        public static bool WasSettleRewardedWatched() => LevelContext.Instance is { RewardedWatched: true };

        public static bool IsDailySettleAdScene() => LevelMisc.IsDailySettleAdScene(LevelContext.Instance?.Extra);

        public static AdsScene GetSettleInterstitialScene() => Choose(QxAdsManager.DailyChalScene);

        /// <summary>Of the advertisement that multiplies the coins.</summary>
        public static AdsScene GetSettleRewardedScene() => Choose(QxAdsManager.DailyChalCoinScene);

        public static AdsScene GetReviveRewardedScene() => Choose(QxAdsManager.DailyChalReviveScene);

        /// <summary>The day of the daily challenge being played, as yyyymmdd.</summary>
        public static bool TryGetDailyDateKey(out int dateKey) => LevelMisc.TryGetDailyDateKey(LevelContext.Instance?.Extra, out dateKey);
    }

    static AdsScene Choose(AdsScene daily) => LevelMisc.IsDailySettleAdScene() ? daily : QxAdsManager.MainScene;
}
