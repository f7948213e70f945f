using Engine;
using Pelko;
using Pelko.UI;

namespace Play.Tests;

static partial class Gallery
{
    const string Stars = """<Node name="own"> <Rect size="984 200"/> <Node name="stars" template="Shared/RatingStars"/> </Node>""";

    /// <summary>More than fits. The second switch hides some entries, and the others do fit.</summary>
    static void SettingsPage(Node page)
    {
        var vibrates = BasicSettings.Instance.Vibration;
        SettingPage.Create(new SettingPageRoute(
            new SettingAppBarSpec(T("settings/title"), DividerIcon: "patches/seam"),
            [
                new GroupSetting(
                    [
                        new SoundSwitchSetting(T("settings/sound"), leading: "icon_sounds_on"),
                        new VibrationSwitchSetting(T("settings/vibration"), enabledSummary: T("rate/advice_thank_desc"), leading: "icon_shock"),
                        new EntranceSetting(T("settings/preferences"), trailing: "icons/right", entranceValue: T("common/free"), visible: vibrates),
                    ],
                    T("settings/preferences")),
                new EntranceSetting(T("settings/contact"), "icon_message", "icons/right", summary: T("rate/write_here")),
                new EntranceSetting(T("settings/all_achievements"), trailing: "icons/right", visible: vibrates),
                new WidgetSetting(Template.Parse(Stars, "gallery").Instantiate()),
                new EntranceSetting(T("settings/share"), "icon_share", "icons/right", visible: vibrates),
            ],
            page,
            AppVersion: string.Format(T("settings/version"), "1.2.3")));
    }

    /// <summary>A short one, with the version at the lower edge.</summary>
    static void SettingsPanel(Node page)
    {
        var look = PelkoTheme.Instance.Current!.colorScheme;
        SettingBuilder.Create(new SettingProps
        {
            AppBar = new AppBarProps { Title = T("settings/title"), TitleColor = look.primaryContentColor },
            ItemGroupList =
            [
                new() { Title = "settings/preferences", ItemList = [EntranceUtil.SoundEffectsEntranceProps(), EntranceUtil.VibrationEntranceProps()] },
                new() { Title = "settings/information", ItemList = [EntranceUtil.ContactUsEntranceProps(), EntranceUtil.ShareEntranceProps()] },
            ],
            Version = new SettingVersionProps { Version = "1.2.3", PolicyUrl = "https://example.com/policy" },
        }, page);
    }

    static void Choices(Node page)
    {
        var group = PelkoAssetManager.GetComponent<CheckedGroupSettingItemView>("setting/checked_group_setting_item", page)!;
        group.Initialize(useDivider: true);
        group.SetTitle(T("main_page/daily_challenge"));
        foreach (var word in new[] { "common/play", "common/continue", "common/replay" })
        {
            group.AddItem(new CheckedItem<string>(T(word), word, Summary: T("revive/title"), Description: T("common/free"), OnTap: chosen =>
            {
                group.UpdateCheckedState(chosen);
                return Task.FromResult(true);
            }));
        }
        group.UpdateCheckedState("common/continue");
    }

    static string T(string key) => Localization.Translate(key);
}
