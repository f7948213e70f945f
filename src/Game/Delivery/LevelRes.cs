using Engine;
using Levels;
using TQ;

namespace QXGame;

/// <summary>Tells whether a level can be played right now, and from which package. All levels ship with the game.</summary>
public sealed class LevelRes : Singleton<LevelRes>
{
    public static bool IsBuiltinDailyLevel(Level? level) => level is { IsLoop: false, AssetPrefix: DailyLevelSourcePolicy.SupportedPrefix };

    /// <summary>Whether playing the level can begin at once. Never waits.</summary>
    public bool CheckLevelReady(Level? level)
    {
        if (level is null)
            return false;
        return level.IsRuntime ? level.RuntimeConfig!.levelId == level.StaticId : IsSoLocal(level);
    }

    /// <summary>Whether a package holds the level. Without a package every level counts as there, and loading it tells the truth.</summary>
    public bool IsSoLocal(Level level)
    {
        if (level.IsLoop)
            return true;
        var package = IsBuiltinDailyLevel(level) ? ResKitUtil.GetDefaultPackage() : ResKitUtil.GetGamePlayPackage();
        return package?.Holds(level.GetAssetAddress()) ?? true;
    }

    /// <returns>Null for the default package.</returns>
    public string? ResolvePackageName(Level level) =>
        level.IsLoop || IsBuiltinDailyLevel(level) ? null : QXGameConfig.Instance.gamePlayPackageSetting.packageName;

    /// <param name="done">Hears whether the level can be played.</param>
    public void PreloadLevelRes(Level? level, Action<bool>? done = null)
    {
        Preload().Forget();

        async Task Preload()
        {
            bool ready = await PreloadLevelResAsync(level);
            done?.Invoke(ready);
        }
    }

    public Task<bool> PreloadLevelResAsync(Level? level) => Task.FromResult(CheckLevelReady(level));

    /// <summary>Gets ready what the packages lack of the main line, which is nothing.</summary>
    public void PreloadNextLevels(int currentIndex)
    {
    }
}
