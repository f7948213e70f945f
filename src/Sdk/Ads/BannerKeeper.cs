using Engine;

namespace Pelko;

/// <summary>Keeps the strip at the edge of the screen there while it is wanted. Belongs to the main thread.</summary>
public sealed class BannerKeeper(Func<Task<Ads>> find) : AdLoader(find)
{
    string? _scene;

    public void Show(string scene)
    {
        _scene = scene;
        Refresh().Forget();
    }

    public void Hide()
    {
        _scene = null;
        Refresh().Forget();
    }

    protected override void Watch(Ads ads) =>
        ads.AddObserver(new AdsLifecycleObserverDelegate(Tag, onAdLoaded: _ => Refresh().Forget(), runOnMainThread: true));

    async Task Refresh()
    {
        if (Ads is not { } ads)
            return;
        if (_scene is null)
        {
            ads.OnRequestHide(new AdsBundle(ads));
            await ads.RequestHide();
        }
        else if (IsLoaded)
        {
            ads.OnRequestShow(new AdsBundle(ads));
            await ads.RequestShow(_scene);
        }
    }
}
