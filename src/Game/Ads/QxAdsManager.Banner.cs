using Engine;
using Pelko;

namespace QXGame;

public sealed partial class QxAdsManager
{
    /// <summary>Until the strip comes back after the program was set aside.</summary>
    const double ResumeSeconds = 0.3;

    /// <summary>Whose banner is wanted, also while the program is set aside.</summary>
    AdsScene? _bannerScene;
    IDisposable? _resumed;

    /// <summary>Whether the program runs, or was set aside.</summary>
    public bool IsForeground { get; private set; } = true;

    /// <summary>The strip is there or on its way.</summary>
    public bool HasBanner => _bannerScene is not null;

    /// <summary>Begins to follow pauses and the start of advertising. A second call does nothing.</summary>
    public override void Initialize()
    {
        if (_resumed is not null)
            return;
        _resumed = LifecycleManager.Instance.ObservableResumedStatus.Subscribe(OnResumeChanged);
        PelkoSDKService.Instance.OnAdsInitCompleteDelegate += PutBannerUp;
    }

    /// <summary>Takes back what <see cref="Initialize"/> has begun.</summary>
    public void Cleanup()
    {
        _resumed?.Dispose();
        _resumed = null;
        PelkoSDKService.Instance.OnAdsInitCompleteDelegate -= PutBannerUp;
    }

    /// <summary>Small devices can do without, if the rules say so.</summary>
    public static bool IsBannerDisabledByLowMemory() => Device.MemoryMegabytes < Rules.banner_low_mem_threshold_mb;

    /// <summary>Shows the strip below the board, or takes it over for another scene, if the rules allow one.</summary>
    public void ShowBanner(AdsScene scene)
    {
        if (QxDebugVars.SkipAds || QxDebugVars.SimpleUI || scene.IsBannerFree?.Invoke() == true || IsBannerDisabledByLowMemory()
            || _bannerScene?.sceneName == scene.sceneName)
            return;
        _bannerScene = scene;
        PutBannerUp();
    }

    public void HideBanner()
    {
        if (_bannerScene is null)
            return;
        _bannerScene = null;
        TakeBannerDown();
    }

    /// <summary>Under a full-screen advertisement the game stands still as if set aside; the strip is covered then, and stays.</summary>
    void OnResumeChanged(bool resumed)
    {
        IsForeground = resumed;
        if (_bannerScene is not { } scene || IsFullscreenAdShowing)
            return;
        Log.I(resumed ? "AdsUtil: App resumed, showing banner." : "AdsUtil: App paused, hiding banner.");
        if (resumed)
            PutBackUp(scene).Forget();
        else
            TakeBannerDown();
    }

    async Task PutBackUp(AdsScene scene)
    {
        await Clock.Wait(ResumeSeconds);
        if (_bannerScene == scene)
            PutBannerUp();
    }

    void PutBannerUp()
    {
        if (_bannerScene is not { } scene || IsBannerDisabledByLowMemory())
            return;
        Tell(AdMoment.BannerShown, scene);
        PelkoSDKService.Instance.ShowBanner(scene.sceneName);
    }

    void TakeBannerDown()
    {
        Tell(AdMoment.BannerHidden);
        PelkoSDKService.Instance.HideBanner();
    }
}
