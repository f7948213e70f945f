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
            var bar = PelkoAssetManager.GetComponent<AppBar>("ui/app_bar", page)!;
            bar.rectFrame.AnchoredPosition = new(0, -200 * i);
            bar.isRTL = PelkoUIRoot.Instance.IsRtl;
            bar.UpdateLayout();
            bar.Init(new AppBarProps
            {
                Title = Localization.Translate("settings/title"),
                TitleColor = look.primaryContentColor,
                BackgroundColor = i == 1 ? look.secondaryColor : Color.Clear,
                LeadingAction = new() { leadingPath = i == 2 ? "icons/close" : "icons/back" },
                LeadingActionColor = look.primaryContentColor,
                Actions = i == 0 ? [] : [new() { leadingPath = "icons/settings" }, new() { leadingPath = "icons/home" }],
            }, new AppBarRequest { LeadingAction = () => { }, Actions = [() => { }, () => { }] });
            foreach (var icon in bar.imgActions)
                icon.Color = look.primaryContentColor;
        }
    }
}
