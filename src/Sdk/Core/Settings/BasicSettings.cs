using Engine;

namespace Pelko;

/// <summary>The SDK's settings. They exist with their defaults from the first use on and take up stored values in <see cref="Refresh"/>.</summary>
public class BasicSettings
{
    static readonly Static<PelkoSettings> _current = new();

    protected BasicSettings() { }

    public static PelkoSettings Instance => _current.GetOrMake(() => new PelkoSettings());

    public SettingData<string> Version { get; } = new ReactiveSettingData<string>("");

    public SettingData<string> BuildNumber { get; } = new ReactiveSettingData<string>("");

    /// <summary>The version that the player began with.</summary>
    public SettingData<string> FirstInstallVersion { get; } = new PersistentSettingData<string>(Key("first_install_version"), "", text => text, text => text);

    /// <summary>When the player began, in Unix milliseconds.</summary>
    public SettingData<long> FirstInstallTime { get; } =
        new PersistentSettingData<long>(Key("first_install_time"), 0, PropertyText.From, text => PropertyText.ToLong(text) ?? 0);

    public SettingData<bool> DebugMode { get; } = Switch("debug_mode", false);

    public SettingData<bool> SoundEffect { get; } = Switch("sound_effect", true);

    public SettingData<bool> Music { get; } = Switch("music", true);

    public SettingData<bool> Vibration { get; } = Switch("vibration", true);

    /// <summary>Takes up the stored values, and remembers version and time of the very first run.</summary>
    public virtual Task Refresh()
    {
        var version = VersionManager.Instance.GetAppVersion();
        Version.Set(version.Version);
        BuildNumber.Set(version.BuildNumber);
        FirstInstallVersion.Init();
        FirstInstallVersion.InitValue(version.Version);
        FirstInstallTime.Init();
        FirstInstallTime.InitValue(DateTimeUtils.CurrentTimeInMillis());
        foreach (var setting in new[] { DebugMode, SoundEffect, Music, Vibration })
            setting.Init();
        return Task.CompletedTask;
    }

    protected static SettingData<bool> Switch(string name, bool on) =>
        new PersistentSettingData<bool>(Key(name), on, PropertyText.From, text => PropertyText.ToBool(text) ?? on);

    static PropertyKey Key(string name) => PropertyKey.Setting(name, "settings", "settings");
}

/// <summary>The same settings as the game sees them.</summary>
public sealed class PelkoSettings : BasicSettings
{
    internal PelkoSettings() { }

    /// <summary>Lets services of other makers write their debug lines.</summary>
    public SettingData<bool> ApiDebugMode { get; } = Switch("api_debug_mode", false);

    public override Task Refresh()
    {
        ApiDebugMode.Init();
        return base.Refresh();
    }
}
