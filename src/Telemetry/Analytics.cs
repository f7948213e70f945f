using TQ;
using static QXGame.Report;

namespace QXGame;

/// <summary>Reports what the player does in a level, and keeps up to date what is known of the player.</summary>
public sealed class Analytics : Singleton<Analytics>
{
    public void Init()
    {
        GameEvent.PlayerKnown.Watch(ApplyUserCoinProperty);
        GameEvent.CoinChanged.Watch(ApplyUserCoinProperty);
        GameEvent.ThemeChanged.Watch(static () => PelkoSDKService.Instance.ApplyTheme(ThemeManager.Instance.CurrentTheme));

        GameEvent.SegmentMisClick.Watch(static lost => Send("arrow_misclk", Number, Name, Arrows, ("lose_hp", lost), Lives));
        GameEvent.SegmentBePressed.Watch(static () => Send("arrow_longpress", Number, Name, Arrows, Lives));
        GameEvent.CameraAutoTrack.Watch(static () => Send("auto_camera", Number, Name, Arrows));
        GameEvent.InGamePopEffect.Watch(static (word, index, level, arrow) => Send(
            "slogan_imp", ("item_category", word), ("level", index + 1), NameOf(level), ("arrow_id", arrow == -1 ? null : arrow)));

        GameEvent.UseLevelPropBtn.Watch(static prop => Send("prop_clk", ("item_category", prop), Arrows, Lives, Number, Name));
        GameEvent.UseLevelHashBtn.Watch(static isOn => Send("guide_clk", ("result", Switch(isOn)), Arrows, Lives, Number, Name));
        GameEvent.SwitchTheme.Watch(static () => Send("theme_switch_clk", Number, Name, ("item_category", ThemeName)));
        GameEvent.UseSoundSwitch.Watch(static isOn => Send("sound_clk", ("item_category", Switch(isOn))));
        GameEvent.UseVibrationSwitch.Watch(static isOn => Send("vibration_clk", ("item_category", Switch(isOn))));

        GameEvent.ShowPopup.Watch(static popup => Send("popup_imp", ("item_category", popup), Number, Name));
        GameEvent.ClosePopup.Watch(static (popup, choice) => Send("popup_close", ("item_category", popup), Number, Name, ("close_type", choice)));
        GameEvent.ShowTutorial.Watch(static step => Send("tutorial_begin", ("item_category", step.id)));
        GameEvent.ClickInTutorial.Watch(static (step, number) => Send($"tutorial_{number}_clk", ("item_category", step.id)));
        GameEvent.TutorialClose.Watch(static (step, isDone) => Send(
            "tutorial_close", ("item_category", step.id), ("result", isDone ? "success" : "fail")));

        GameEvent.LevelUseHint.Watch(static level =>
        {
            Send(
                "earn_virtual_currency", ("virtual_currency_name", "hint"), ("item_category", "reward"), ("item_name", "ads"), NameOf(level),
                ("value", 1), ("balance", 1));
            Send(
                "spend_virtual_currency", ("virtual_currency_name", "hint"), ("item_category", "boost"), ("item_name", "hint_ingame"), NameOf(level),
                ("value", 1), ("balance", 0));
        });
        GameEvent.LevelSpendCoin.Watch(static (level, coins, purpose) => Send(
            "spend_virtual_currency", ("virtual_currency_name", "coin"), ("item_category", purpose), NameOf(level), ("value", coins),
            ("balance", GameProfile.Instance.UserProfile.Coins), ("scene", "mainstage")));
    }

    public void ApplyUserCoinProperty() => PelkoSDKService.Instance.ApplyCoin(GameProfile.Instance.UserProfile.Coins);

    static string Switch(bool isOn) => isOn ? "on" : "off";
}
