using Engine;
using Pelko.UI;

namespace Play.Tests;

static partial class Gallery
{
    static void Buttons(Node page)
    {
        PelkoButtonProps[] all =
        [
            new() { actionKey = "common/continue" },
            new() { leadingPath = "icons/video", actionKey = "revive/video" },
            new() { leadingPath = "icons/hint", actionKey = "common/get", trailingPath = "icons/heart_on", infoKey = "common/free" },
            new() { leadingPath = "icons/home", actionKey = "main_page/daily_challenge", trailingPath = "icons/trophy_gold" },
            new() { actionKey = "Nobody has seen a longer caption" },
        ];
        for (int i = 0; i < all.Length; i++)
        {
            bool isMain = i % 2 == 0;
            all[i].styleCode = isMain ? "Default:Primary" : "Default:Secondary";
            var button = PelkoAssetManager.GetComponent<PelkoButton>(isMain ? "ui/button" : "ui/second_button", page)!;
            button.rectFrame.AnchoredPosition = new(0, 500 - 180 * i);
            button.Init(all[i]);
            button.SetRtl(PelkoUIRoot.Instance.IsRtl);
            button.Refresh();
        }
    }
}
