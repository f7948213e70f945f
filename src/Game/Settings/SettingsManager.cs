using Engine;
using TQ;

namespace QXGame;

/// <summary>The player's choices about sound, music and vibration, and the music itself, which only plays where the remote settings allow it.</summary>
public sealed class SettingsManager : Singleton<SettingsManager>
{
    /// <summary>Holds 1 while vibration is on, in spite of its name.</summary>
    public const string VibrationKey = "VIBRATION_MUTE";

    const int None = -1;

    bool _vibration = true;
    int _bgmChannel = None;

    static List<string> Tracks => GlobalSettings.Instance.AudioSetting.bgmAudioPaths;

    /// <summary>The track that should play and does not yet.</summary>
    string? WantedTrack =>
        IsBgmEnabled() && _bgmChannel == None && BgmIndex >= 0 && BgmIndex < Tracks.Count && Tracks[BgmIndex] is { Length: > 0 } track ? track : null;

    /// <summary>The chosen track, -1 when there is none.</summary>
    public int BgmIndex { get; private set; } = None;

    public static bool IsBgmEnabled() => RemoteConfigsManager.Instance.GetConfig<PerformanceConfig>().enable_bgm;

    public void Init()
    {
        var audio = GlobalSettings.Instance.AudioSetting;
        App.Audio.VoiceVolume = audio.voiceVolume;
        App.Audio.UIVolume = audio.uiVolume;
        App.Audio.BGMVolume = audio.bgmVolume;
        _vibration = App.LocalStorage.GetData(VibrationKey, 1) == 1;
        BgmIndex = Tracks.Count > 0 ? 0 : None;
        GameEvent.RemoteConfigsUpdate.Add(OnRemoteConfigsUpdate, this);
        LoadEffects(audio).Forget();
    }

    /// <summary>Plays the chosen track for ever as soon as it is loaded, unless it plays already.</summary>
    public void PlayBgm()
    {
        if (WantedTrack is { } track)
            Play().Forget();

        async Task Play()
        {
            if (await App.Res.LoadAssetAsync<SoundClip>(track, track) is not null && WantedTrack == track)
                _bgmChannel = App.Audio.PlaySound(track, SoundType.BGM, isLoop: true);
        }
    }

    public void StopBgm()
    {
        if (_bgmChannel == None)
            return;
        App.Audio.StopSound(_bgmChannel, SoundType.BGM);
        _bgmChannel = None;
    }

    /// <summary>Goes over to another track; the present one, and one that isn't there, change nothing.</summary>
    public void ChangeBgm(int index)
    {
        if (index < 0 || index >= Tracks.Count || index == BgmIndex || !IsBgmEnabled())
            return;
        StopBgm();
        BgmIndex = index;
        PlayBgm();
    }

    /// <summary>Silences the music, which runs on.</summary>
    public void SetBgmMute(bool mute) => App.Audio.BGMMute = mute;

    public bool GetBgmMute() => App.Audio.BGMMute;

    /// <summary>Silences everything but music.</summary>
    public void SetSoundMute(bool mute) => App.Audio.VoiceMute = App.Audio.UIMute = mute;

    public bool GetSoundMute() => App.Audio.VoiceMute;

    public void SetVibration(bool value)
    {
        _vibration = value;
        App.LocalStorage.SetData(VibrationKey, value ? 1 : 0);
    }

    public bool GetVibration() => _vibration;

    /// <summary>A sound that is loaded only when it is due comes late and holds up the frame.</summary>
    static async Task LoadEffects(AudioSetting audio)
    {
        foreach (var path in audio.GetEffects())
            await App.Res.LoadAssetAsync<SoundClip>(path, path);
    }

    void OnRemoteConfigsUpdate()
    {
        if (IsBgmEnabled())
            PlayBgm();
        else
            StopBgm();
    }
}
