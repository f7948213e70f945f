using TQ;

namespace QXGame;

/// <summary>How loud the game is, and which music plays.</summary>
public sealed class AudioDebug : QxDebugItemBase
{
    const string Volume = "1.音量";
    const string Music = "2.BGM";

    public override QxDebugTab Tab => QxDebugTab.Audio;

    public override string PageDescription => "本页用于调节音量和切换全局背景音乐。";

    [QxDebugOption(Volume, 100, "音效音量", Min = 0, Max = 1)]
    public float VoiceVolume { get => App.Audio.VoiceVolume; set => App.Audio.VoiceVolume = value; }

    [QxDebugOption(Volume, 101, "UI音效音量", Min = 0, Max = 1)]
    public float UIVoiceVolume { get => App.Audio.UIVolume; set => App.Audio.UIVolume = value; }

    [QxDebugOption(Volume, 102, "BGM音量", Min = 0, Max = 1)]
    public float BGMVolume { get => App.Audio.BGMVolume; set => App.Audio.BGMVolume = value; }

    [QxDebugOption(Music, 103, "BGM列表")]
    public string BGMList => GlobalSettings.Instance.AudioSetting.bgmAudioPaths is { Count: > 0 } tracks
        ? string.Join('\n', tracks.Select(static (path, index) => $"{index}: {path}"))
        : "未配置";

    [QxDebugOption(Music, 104, "当前BGM序号")]
    public int BGMIndex { get => SettingsManager.Instance.BgmIndex; set => SettingsManager.Instance.ChangeBgm(value); }
}
