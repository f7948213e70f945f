using System.Globalization;
using Engine;
using Pelko;
using TQ;

namespace QXGame;

/// <summary>Plays any day's challenge, and writes what the player has won.</summary>
public sealed class DailyChallengeDebug : QxDebugItemBase
{
    const string Day = "1.选日期与进入";
    const string State = "2.所选日期状态";
    const string Progress = "3.进度操作";
    const string All = "4.全局信息";
    const string AskAbove = "点上方查询", RefreshAbove = "点上方刷新";

    public override QxDebugTab Tab => QxDebugTab.DailyChallenge;

    public override string PageDescription => "每日挑战调试：选日期进对局、查/改单日进度、测月度奖杯。进入对局/打开日历请在主页使用。";

    static DailyChallengeProfile Profile => GameProfile.Instance.DailyChallengeProfile;

    static DailyChallengeDirector Director => DailyChallengeDirector.Instance;

    /// <summary>Anything can be written here; what needs a day refuses others.</summary>
    [QxDebugOption(Day, 1, "日期(yyyyMMdd)")]
    public int DailyDateKey { get; set; } = DateKeys.Today;

    [QxDebugOption(Day, 2, "设为今天")]
    public void SetToday() => DailyDateKey = DateKeys.Today;

    [QxDebugOption(Day, 3, "前一天")]
    public void PrevDay() => Step(-1);

    [QxDebugOption(Day, 4, "后一天")]
    public void NextDay() => Step(1);

    [QxDebugOption(Day, 5, "进入该日对局")]
    public void EnterDailyChallenge()
    {
        int day = DateKeys.Of(RequireDay());
        QxDebug.HidePanel();
        Director.Enter(day);
    }

    [QxDebugOption(Day, 6, "打开日历页")]
    public void OpenCalendar()
    {
        QxDebug.HidePanel();
        App.UI.OpenAsync<DailyChallengeView>().Forget();
    }

    [QxDebugOption(State, 1, "查询该日状态")]
    public void RefreshDayState()
    {
        int day = DailyDateKey;
        AssignedLevel = Profile.TryGetAssignedLevel(day, out int level) ? $"{level}" : "未分配（进入时按序列/特殊表解析）";
        DayState = (Profile.IsDayCleared(day) ? "已通关" : "未通关") + " / "
            + (Profile.HasDayInProgress(day) ? string.Create(CultureInfo.InvariantCulture, $"有进行中局(进度{Profile.GetDayProgress(day):P0})") : "无进行中局");
        MonthTrophy = Director.IsMonthTrophyEarned(DateKeys.MonthOf(day)) ? "该月奖杯已点亮" : "该月奖杯未点亮";
    }

    [QxDebugOption(State, 2, "已分配关卡")]
    public string AssignedLevel { get; private set; } = AskAbove;

    [QxDebugOption(State, 3, "通关/续玩")]
    public string DayState { get; private set; } = AskAbove;

    [QxDebugOption(State, 4, "所在月奖杯")]
    public string MonthTrophy { get; private set; } = AskAbove;

    [QxDebugOption(Progress, 1, "该日设为已通关")]
    public void SetDayCleared() => Win([DateKeys.Of(RequireDay())], $"{DailyDateKey} 已设为通关");

    [QxDebugOption(Progress, 2, "整月已完成·除该日(测奖杯解锁)")]
    public void FillMonthExceptSelectedDay()
    {
        var day = RequireDay();
        Win(DaysAround(day).Where(other => other != DailyDateKey),
            $"{day.Year}-{day.Month:00} 仅剩 {day.Day} 日未通关，打通它即可测月度奖杯获得流程");
    }

    [QxDebugOption(Progress, 3, "整月已完成·含该日(测奖杯展示)")]
    public void FillWholeMonth()
    {
        var day = RequireDay();
        Win(DaysAround(day), $"{day.Year}-{day.Month:00} 整月已设为通关，可在日历/奖杯收藏页查看金奖杯");
    }

    /// <summary>Ends a day that is being played, since its next step would store it again.</summary>
    [QxDebugOption(Progress, 9, "⚠清空全部每日进度")]
    public void ClearAllProgress()
    {
        if (Director.IsRunning)
            GameEvent.BackToHome.Raise();
        Profile.Clear();
        Tell("每日挑战进度已全部清空（cursor/各日记录）");
        RefreshDayState();
        RefreshGlobalInfo();
    }

    [QxDebugOption(All, 1, "刷新全局信息")]
    public void RefreshGlobalInfo()
    {
        var settings = GlobalSettings.Instance;
        SequenceInfo = $"cursor={Profile.Cursor} / "
            + (settings.GetDailyLevelMapConfig() is { } sequence ? $"序列长度={sequence.levelIds.Count}（耗尽循环）" : "每日序列不可用");
        Director.GetTrophyStats(out int received, out int total);
        TrophyInfo = $"金奖杯 {received}/{total}（自上线月 {settings.DailyChallengeSetting?.launchYearMonth ?? 0}）";
        ConfigInfo = Director.IsAvailable && settings.DailyChallengeSetting is { } setting
            ? $"资源前缀={setting.levelAssetPrefix} / 特殊日关卡数={setting.specialLevels.Count}"
            : $"每日入口已禁用：{Director.UnavailableReason}";
    }

    [QxDebugOption(All, 2, "序列游标")]
    public string SequenceInfo { get; private set; } = RefreshAbove;

    [QxDebugOption(All, 3, "奖杯统计")]
    public string TrophyInfo { get; private set; } = RefreshAbove;

    [QxDebugOption(All, 4, "关卡配置")]
    public string ConfigInfo { get; private set; } = RefreshAbove;

    static IEnumerable<int> DaysAround(DateTime day) => DateKeys.DaysOf(DateKeys.MonthOf(DateKeys.Of(day)));

    DateTime? FindDay() => DateEntry.Find($"{DailyDateKey}") is { Year: >= 2000 and <= 2100 } day ? day : null;

    DateTime RequireDay() => FindDay() ?? throw DateEntry.Refuse(DailyDateKey);

    void Step(int days) => DailyDateKey = DateKeys.Of((FindDay() ?? Utility.Time.Now).AddDays(days));

    void Win(IEnumerable<int> days, string told)
    {
        foreach (int day in days)
            Profile.DebugSetDayCleared(day);
        Tell(told);
        RefreshDayState();
    }

    static void Tell(string what) => Log.I($"[{nameof(DailyChallengeDebug)}] {what}");
}
