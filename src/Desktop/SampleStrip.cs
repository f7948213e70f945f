using Engine;
using QXGame;
using TQ;

namespace Desktop;

/// <summary>The sample advertisement at the lower edge of the running game.</summary>
sealed class SampleStrip
{
    const string Address = "Assets/QXGame/Bundles/Ads/SampleStrip";

    Node? _strip;

    public void Show()
    {
        if (_strip.IsAlive())
            return;
        _strip = App.Res.LoadAsset<Template>(Address, Address)!.Instantiate(App.UI.GetUIRoot());
        _strip.Rect!.SizeDelta = new(0, UIUtil.GetStripHeight(_strip.Get<Canvas>()!));
    }

    public void Hide()
    {
        if (!_strip.IsAlive())
            return;
        _strip.Destroy();
        App.Res.ReleaseAsset(Address);
    }
}
