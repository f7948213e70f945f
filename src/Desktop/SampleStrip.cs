using Engine;
using QXGame;
using TQ;

namespace Desktop;

/// <summary>The sample advertisement at the lower edge of the running game.</summary>
sealed class SampleStrip
{
    const string Address = "Assets/QXGame/Bundles/Ads/SampleStrip";

    /// <summary>What the strip leaves free of the room that the game keeps for it, in canvas units.</summary>
    const float Gap = 16;

    Node? _strip;

    public void Show()
    {
        if (_strip.IsAlive())
            return;
        _strip = App.Res.LoadAsset<Template>(Address, Address)!.Instantiate(App.UI.GetUIRoot());
        _strip.Rect!.SizeDelta = new(0, UIUtil.GetBannerHeightPx() / _strip.Get<Canvas>()!.ScaleFactor - Gap);
    }

    public void Hide()
    {
        if (!_strip.IsAlive())
            return;
        _strip.Destroy();
        App.Res.ReleaseAsset(Address);
    }
}
