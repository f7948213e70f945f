namespace Pelko.UI;

/// <summary>Entries to begin with. Their taps only write a line to the log until the host gives them something to do.</summary>
public static class EntranceUtil
{
    public static NormalEntranceProps ContactUsEntranceProps() => Normal("icon_message", "settings/contact");

    public static NormalEntranceProps ShareEntranceProps() => Normal("icon_share", "settings/share");

    public static SwitchEntranceProps SoundEffectsEntranceProps() => Switch("icon_sounds_on", "settings/sound");

    public static SwitchEntranceProps VibrationEntranceProps() => Switch("icon_shock", "settings/vibration");

    static NormalEntranceProps Normal(string icon, string title) => new()
    {
        Type = EntranceType.Normal,
        Leading = icon,
        Title = title,
        OnClick = () => Log.D($"{title} clicked"),
    };

    static SwitchEntranceProps Switch(string icon, string title) => new()
    {
        Type = EntranceType.Switch,
        Data = new ConstantSettingData<SwitchSettingData>(new()),
        Leading = icon,
        Title = title,
        OnClick = () => Log.D($"{title} clicked"),
    };
}
