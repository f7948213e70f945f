namespace Pelko.PlexaAds;

/// <summary>Which networks the plugin is to start with.</summary>
static class InitPlatforms
{
    static readonly string[] _usual = ["MAX", "ULP", "AdMob"];

    /// <summary>Their names as the plugin writes them: those set from afar, in any letter case, or the usual ones.</summary>
    public static IReadOnlyList<string> Read()
    {
        var named = RemoteConfigManager.Instance.GetJsonConfig<Parameters>("plexa_ads_init_parameters").ad_platforms?.Select(Find).OfType<string>().ToList();
        return named is { Count: > 0 } ? named : _usual;
    }

    static string? Find(string? name)
    {
        string? known = Enum.GetNames<AdPlatformType>().FirstOrDefault(known => known.Equals(name?.Trim(), StringComparison.OrdinalIgnoreCase));
        if (known is null)
            Log.W($"Unknown ad platform '{name}', ignore it.", nameof(InitPlatforms));
        return known;
    }

    sealed class Parameters
    {
        public List<string?>? ad_platforms = [];
    }
}
