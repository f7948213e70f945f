using Engine;
using Levels;
using Pelko;
using TQ;

namespace QXGame;

/// <summary>
/// Plays the level that <see cref="LevelTest"/> names, again and again, and leaves no trace in the player's progress. Whatever goes
/// wrong, and the next level too, leads back to the main line.
/// </summary>
public sealed class TestDirector() : Director<TestDirector>(GameMode.Test)
{
    /// <summary>A test pays nothing, so that its result doesn't promise coins either.</summary>
    static readonly Dictionary<string, string> _noReward = new() { [LevelMisc.ExtraRewardCoinsKey] = "0" };

    /// <summary>Counts the attempts to play, so that what comes late for an earlier one does nothing.</summary>
    int _attempt;

    static LevelTest Test => LevelTest.Instance;

    /// <summary>Plays the level from wherever the player is, if there is such a level.</summary>
    public void Enter()
    {
        if (!Validate())
            return;
        if (App.Procedure.GetCurrState() == typeof(QXInGame))
            GameplayLauncher.Instance.Switch(PlayContext.Test());
        else
            GameplayLauncher.Instance.Launch(PlayContext.Test());
    }

    protected override bool CanBegin() => true;

    protected override void OpenProgress()
    {
    }

    protected override void CloseProgress() => _attempt++;

    protected override void Begin(PlayContext context)
    {
        GameEvent.EnterNextLevel.Add(static () => GameplayLauncher.Instance.Switch(PlayContext.MainResume()), Run);
        GameEvent.LevelFailedRestart.Add(Play, Run);
        GameEvent.LevelDeliveryAssetUnavailable.Add(OnLevelAssetUnavailable, Run);
        GameEvent.LevelRuntimeFailed.Add(OnLevelRuntimeFailed, Run);
        Play();
    }

    static bool Validate()
    {
        if (Test.RuntimeLevelConfig is { } config)
        {
            var result = GlobalSettings.Instance.SpritesOnLevelSettings.Validate(config, Test.TestLevelId);
            return result.IsValid || Refuse($"在线测试关卡配置无效: {result}", "Online test level is invalid");
        }
        if (Test.TestLevelId > 0)
        {
            var level = new Level(Test.TestLevelId);
            bool isThere = !LevelRes.Instance.IsSoLocal(level) || ResKitUtil.GetGamePlayPackage()?.Holds(level.GetAssetAddress()) == true;
            return isThere || Refuse($"测试关卡 {Test.TestLevelId} 不存在（本地 SO）", $"Test level : {Test.TestLevelId} not exist");
        }
        if (Test.TestLevel.Length == 0)
            return Refuse("测试关卡ID为空", "Test level is not chosen");
        return ResKitUtil.GetDefaultPackage()?.Holds(Test.TestLevel) == true
            || Refuse($"测试关卡{Test.TestLevel}不存在", $"Test level : {Test.TestLevel} not exist");
    }

    static bool Refuse(string reason, string notice)
    {
        Log.E(reason);
        NotificationPopup.Tell(notice);
        return false;
    }

    static Level? ChooseLevel() => Test switch
    {
        { RuntimeLevelConfig: { } config } => new Level(config),
        { TestLevelId: > 0 and int id } => new Level(id),
        { TestLevel: "" } => null,
        { TestLevel: var address } => new Level(address),
    };

    void Play() => PlayAsync().Forget();

    async Task PlayAsync()
    {
        int attempt = ++_attempt;
        if (ChooseLevel() is not { } level)
        {
            Log.W("[Qx-Game] 测试关配置已失效，退回主线");
            GiveUp("Test level is no longer available");
            return;
        }
        if (!LevelRes.Instance.CheckLevelReady(level))
        {
            bool isHere = await LevelRes.Instance.PreloadLevelResAsync(level);
            if (attempt != _attempt)
                return;
            Log.D($"[Qx-Game] download test level {Test.TestLevel} : {isHere}");
            if (!isHere)
            {
                GiveUp("Test level download failed");
                return;
            }
        }
        var options = new PlayOptions
        {
            LevelTag = LevelContext.Instance?.LevelIndex ?? 0,
            PlayEnter = true,
            DontLoseLives = Test.DontLoseLives,
            Extra = _noReward,
        };
        await Clock.Until(() => attempt != _attempt || !LevelWorld.Instance.IsLevelSwitching);
        if (attempt != _attempt)
            return;
        if (LevelRes.Instance.CheckLevelReady(level))
            LevelWorld.Instance.PlayLevel(level, null, options);
        else
            GiveUp("Test level unavailable");
    }

    void OnLevelAssetUnavailable(int index)
    {
        Log.W("[Qx-Game] 测试 JSON 关就绪状态失效，退回主线");
        GiveUp("Test level unavailable");
    }

    void OnLevelRuntimeFailed(int index)
    {
        Log.E("[Qx-Game] 测试关运行时启动失败，退回主线");
        GiveUp("Unable to start test level");
    }

    static void GiveUp(string notice)
    {
        NotificationPopup.Tell(notice);
        GameplayLauncher.Instance.Switch(PlayContext.MainResume());
    }
}
