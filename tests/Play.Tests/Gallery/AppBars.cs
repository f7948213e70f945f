using Engine;
using Pelko.UI;

namespace Play.Tests;

static partial class Gallery
{
    static void AppBars(Node page)
    {
        var look = PelkoTheme.Instance.Current!.colorScheme;
        for (int i = 0; i < 3; i++)
        {
            var bar = PelkoAssetManager.Instance.GetComponent<AppBar>("ui/app_bar", page)!;
            bar.SetSafeOffset(200 * i);
            bar.isRTL = PelkoUIRoot.Instance.IsRtl;
            bar.UpdateLayout();
            var props = new AppBarProps
            {
                Title = Localization.Translate("settings/title"),
                TitleColor = look.primaryContentColor,
                BackgroundColor = i == 1 ? look.secondaryColor : Color.Clear,
                LeadingAction = new() { leadingPath = i == 2 ? "icons/close" : "icons/back" },
                LeadingActionColor = look.primaryContentColor,
                Actions = i == 0 ? null : [new() { leadingPath = "icons/settings" }, new() { leadingPath = "icons/home" }],
            };
            bar.Init(props, new AppBarRequest { LeadingAction = () => { }, Actions = [() => { }, () => { }] }).Forget();
            for (int action = 0; action < 2; action++)
                bar.SetBtnActionsImageColor(look.primaryContentColor, action);
        }
    }
}
