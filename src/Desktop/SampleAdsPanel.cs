using Engine;
using TQ;

namespace Desktop;

/// <summary>What testers want to go wrong once.</summary>
enum SampleMishap
{
    LoadFails,

    /// <summary>The page is asked for, and nothing more is ever heard of it.</summary>
    NeverComes,

    /// <summary>The page can be closed before its reward is earned.</summary>
    CanLeave,
}

/// <summary>A tester's page: how the sample advertisements stand, and what shall go wrong with the next one.</summary>
sealed class SampleAdsPanel
{
    const string Address = "Assets/QXGame/Bundles/Ads/SampleAdsPanel";

    readonly Node _panel = App.Res.LoadAsset<Template>(Address, Address)!.Instantiate(App.UI.GetUIRoot());

    /// <param name="mishaps">Changed by the player's taps.</param>
    public SampleAdsPanel(HashSet<SampleMishap> mishaps, IEnumerable<string> states)
    {
        _panel.Find<Text>("safe_area/txt_states")!.Value = string.Join('\n', states);
        foreach (var mishap in Enum.GetValues<SampleMishap>())
        {
            var button = _panel.Find($"safe_area/{mishap}/switch")!;
            Show();
            button.Get<Button>()!.AddListener(() =>
            {
                if (!mishaps.Remove(mishap))
                    mishaps.Add(mishap);
                Show();
            });

            void Show()
            {
                button.Find("on")!.Active = mishaps.Contains(mishap);
                button.Find("off")!.Active = !mishaps.Contains(mishap);
            }
        }
        _panel.Find<Button>("safe_area/btn_close")!.AddListener(Close);
    }

    void Close()
    {
        _panel.Destroy();
        App.Res.ReleaseAsset(Address);
    }
}
