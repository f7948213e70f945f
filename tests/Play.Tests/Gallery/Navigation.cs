using Engine;
using Pelko.UI;

namespace Play.Tests;

static partial class Gallery
{
    static void Navigation(Node page)
    {
        var shown = Template.Parse("""<Node name="shown"> <Rect size="900 200"/> <Text size="96" weight="Black"/> <ThemeText themeSo="Themes/InkText"/> </Node>""", "gallery").Instantiate(page).Get<Text>()!;
        var bar = NavigationBar.Create(new NavigationBarSpec
        {
            Container = page,
            Items =
            [
                new() { ID = 1, Title = Localization.Translate("common/play"), Leading = "icons/home" },
                new() { ID = 2, Title = Localization.Translate("main_page/daily_challenge"), Leading = "icons/hint" },
                new() { ID = 3, Title = Localization.Translate("settings/title"), Leading = "icons/settings" },
            ],
            OnItemSelected = id => shown.Value = $"{id}",
        })!;
        bar.Node.Find<Button>("items/item_2")!.Click();

        var look = PelkoTheme.Instance.Current!.colorScheme;
        var old = PelkoAssetManager.GetComponent<NavigationBarOld>("navigation/navigation_bar_old", page)!;
        old.rectFrame.AnchoredPosition = new(0, 400);
        old.Init(new NavigationProps
        {
            Actions = [.. new[] { "heart", "star", "heart", "star" }.Select(static icon => new PelkoButtonProps { activePath = $"icons/{icon}_on", inactivePath = $"icons/{icon}_off" })],
            InactiveColor = look.secondaryContentColor,
            ActiveColor = Color.White,
            BackgroundColor = look.secondaryColor,
        });
        old.SetSelectedButton(1);
    }
}
