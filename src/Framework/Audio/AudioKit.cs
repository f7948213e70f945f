using Engine;

namespace TQ;

/// <summary>Plays sounds on four channels. Music has one voice, the others have five each; a full channel gives up the sound it is furthest into.</summary>
public sealed class AudioKit
{
    const int BGMMaxCount = 1;
    const int VoiceMaxCount = 5;
    const int UIMaxCount = 5;
    const int SceneMaxCount = 5;

    readonly AudioChannel _bgm = new(SoundType.BGM, "BGM_VOLUME", "BGM_MUTE");
    readonly AudioChannel _voice = new(SoundType.Voice, "VOICE_VOLUME", "VOICE_MUTE");
    readonly AudioChannel _ui = new(SoundType.UI, "UI_VOLUME", "UI_MUTE");
    readonly AudioChannel _scene = new(SoundType.Scene, "SCENE_VOLUME", "SCENE_MUTE");
    readonly AudioChannel[] _channels;

    public AudioKit() => _channels = [_bgm, _voice, _ui, _scene];

    /// <summary>From 0 to 1; applies at once and is kept for later runs.</summary>
    public float BGMVolume { get => _bgm.Volume; set => _bgm.Volume = value; }

    /// <inheritdoc cref="BGMVolume"/>
    public float VoiceVolume { get => _voice.Volume; set => _voice.Volume = value; }

    /// <inheritdoc cref="BGMVolume"/>
    public float UIVolume { get => _ui.Volume; set => _ui.Volume = value; }

    /// <inheritdoc cref="BGMVolume"/>
    public float SceneVolume { get => _scene.Volume; set => _scene.Volume = value; }

    /// <summary>Silences what plays and what will play, and is kept for later runs. Muted sounds run on.</summary>
    public bool BGMMute { get => _bgm.Mute; set => _bgm.Mute = value; }

    /// <inheritdoc cref="BGMMute"/>
    public bool VoiceMute { get => _voice.Mute; set => _voice.Mute = value; }

    /// <inheritdoc cref="BGMMute"/>
    public bool UIMute { get => _ui.Mute; set => _ui.Mute = value; }

    /// <inheritdoc cref="BGMMute"/>
    public bool SceneMute { get => _scene.Mute; set => _scene.Mute = value; }

    /// <summary>Makes the players and takes up the stored volumes and mutes.</summary>
    public void Init()
    {
        var root = new Node("[Audio]");
        _bgm.AddAgents(root, BGMMaxCount);
        _voice.AddAgents(root, VoiceMaxCount);
        _ui.AddAgents(root, UIMaxCount);
        _scene.AddAgents(root, SceneMaxCount);
        foreach (var channel in _channels)
            channel.RestoreVolume();
        foreach (var channel in _channels)
            channel.RestoreMute();
    }

    public void Update()
    {
        foreach (var channel in _channels)
            channel.Update();
    }

    /// <summary>Plays a sound by its asset's address.</summary>
    /// <param name="onComplete">Runs when the sound has ended by itself, not when it was stopped or gave way to another.</param>
    /// <returns>The player's index in its channel, by which the sound can be stopped.</returns>
    public int PlaySound(string path, SoundType type, bool isLoop = false, Action<SoundSource>? onComplete = null, string? packageName = null)
    {
        var channel = Of(type);
        var (agent, index) = channel.PopFreeAgent();
        agent.PlaySound(path, isLoop, channel.Volume, channel.Mute, onComplete, packageName);
        return index;
    }

    /// <summary>Stops whatever this player plays now.</summary>
    public void StopSound(int channel, SoundType type)
    {
        var agent = Of(type).Find(channel, "不存在该channel：");
        if (agent is { playState: not PlayState.Stop })
            agent.Stop();
    }

    public void PauseSound(int channel, SoundType type)
    {
        var agent = Of(type).Find(channel, "该音频不处于活动状态：");
        if (agent is { playState: PlayState.Playing })
            agent.Pause();
    }

    public void ResumeSound(int channel, SoundType type)
    {
        var agent = Of(type).Find(channel, "该音频不处于活动状态：");
        if (agent is { playState: PlayState.Pause })
            agent.Resume();
    }

    public void Destroy()
    {
        foreach (var channel in _channels)
            channel.Destroy();
    }

    AudioChannel Of(SoundType type) => type switch
    {
        SoundType.BGM => _bgm,
        SoundType.Voice => _voice,
        SoundType.UI => _ui,
        SoundType.Scene => _scene,
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "No such channel"),
    };
}
