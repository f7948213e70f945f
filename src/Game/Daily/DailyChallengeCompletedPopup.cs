using System.Globalization;
using Engine;
using Pelko;
using TQ;

namespace QXGame;

/// <summary>Hands over the trophy of a whole month. Opened with year and month, and with who takes the trophy when the popup closes.</summary>
[UIView(UILayer.PopupLayer, "Assets/QXGame/Bundles/UI/DailyChallengeCompletedPopup")]
public sealed class DailyChallengeCompletedPopup : QxUIView
{
    /// <summary>Of the screen's height, on tablets.</summary>
    const float MostHeight = 0.8f;

    [At("root/rect_panel")] Rect rect_panel = null!;
    [At("root/rect_panel/trophy")] MonthTrophy trophy = null!;
    [At("root/rect_panel/txt_desc")] Text txt_desc = null!;
    [At("root/rect_panel/btn_collect")] Button btn_collect = null!;
    int _yearMonth;

    protected override void OnEnter()
    {
        base.OnEnter();
        if (_args is not [int year, int and >= 1 and <= 12 and var month, ..])
        {
            Log.E($"[Qx-Game] DailyChallengeCompletedPopup 参数非法（需 年,月 两个 int）: {string.Join(',', _args)}");
            CloseSoon().Forget();
            return;
        }
        _yearMonth = year * 100 + month;
        float most = MostHeight * Root!.Rect!.Height;
        if (UIUtil.IsTablet() && rect_panel.Height > most)
            rect_panel.Node.LocalScale *= most / rect_panel.Height;
        UIUtil.AddSafeButtonListener(btn_collect, Collect);
        trophy.Win(_yearMonth);
        txt_desc.Value = App.Language.Translate(QxTranslationKey.DailyChallengeCompleteDesc)
            .Replace("{year}", year.ToString(CultureInfo.InvariantCulture))
            .Replace("{month}", App.Language.Translate(QxTranslationKey.MonthNames[month - 1]));
        UIUtil.PlaySound(GlobalSettings.Instance.AudioSetting.getTrophyAudioPath);
        GameEvent.Seen.Raise(Sight.Trophy, _yearMonth);
    }

    protected override void OnDeviceBack() => btn_collect.Click();

    void Collect()
    {
        GameEvent.Seen.Raise(Sight.TrophyTap, _yearMonth);
        App.UI.Close<DailyChallengeCompletedPopup>();
        if (_args is [_, _, Action<MonthTrophy> take, ..])
            take(trophy);
    }

    static async Task CloseSoon()
    {
        await Clock.NextFrame();
        App.UI.Close<DailyChallengeCompletedPopup>();
    }
}
