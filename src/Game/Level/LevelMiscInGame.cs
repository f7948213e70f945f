using Levels;

namespace QXGame;

/// <summary>What <see cref="LevelMisc"/> knows only while the game runs.</summary>
public static class LevelMiscInGame
{
    extension(LevelMisc)
    {
        /// <summary>The coins for winning the level being played.</summary>
        public static long GetSettleRewardCoins()
        {
            var coins = RemoteConfigsManager.Instance.GetConfig<CoinConfig>();
            return LevelContext.Instance?.LevelConfig.difficulty switch
            {
                LevelDifficulty.Hard => coins.coinreward_hard_lv_count,
                LevelDifficulty.SuperHard => coins.coinreward_superhard_lv_count,
                _ => coins.coinreward_lv_count,
            };
        }
    }
}
