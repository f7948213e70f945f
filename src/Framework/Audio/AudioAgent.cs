using Engine;

namespace TQ;

/// <summary>Plays one sound at a time for its channel.</summary>
public sealed class AudioAgent(Node root, SoundType soundType)
{
    readonly SoundSource _audioSource = root.Add<SoundSource>();
    Action<SoundSource>? _onComplete;

    public SoundType soundType { get; } = soundType;

    public PlayState playState { get; private set; }

    /// <summary>Address of the sound last asked for.</summary>
    public string path { get; private set; } = "";

    /// <summary>Seconds into the sound; 0 without one.</summary>
    public float Position => _audioSource.clip is null ? 0 : _audioSource.Position;

    /// <param name="complete">Runs in the first tick after the sound's end, not when it is stopped.</param>
    public void PlaySound(string path, bool isLoop, float volume, bool isMute, Action<SoundSource>? complete, string? packageName)
    {
        this.path = path;
        playState = PlayState.Playing;
        var clip = App.Res.LoadAsset<SoundClip>(path, path, packageName);
        if (clip is null)
        {
            LogKit.E($"加载音效失败：{path}");
            playState = PlayState.Stop;
            return;
        }
        _onComplete = complete;
        if (!_audioSource.IsAlive())
            return;
        _audioSource.clip = clip;
        _audioSource.loop = isLoop;
        SetVolume(volume);
        SetMute(isMute);
        _audioSource.Play();
    }

    /// <summary>Frees the agent once its sound is over or stopped.</summary>
    public void OnUpdate()
    {
        if (!_audioSource.IsAlive())
            return;
        if (playState == PlayState.Playing && !_audioSource.IsPlaying)
        {
            playState = PlayState.Complete;
            _onComplete?.Invoke(_audioSource);
        }
        if (playState is PlayState.Stop or PlayState.Complete)
            playState = PlayState.Free;
    }

    public void Stop()
    {
        playState = PlayState.Stop;
        if (_audioSource.IsAlive())
            _audioSource.Stop();
    }

    public void Pause()
    {
        playState = PlayState.Pause;
        if (_audioSource.IsAlive())
            _audioSource.Pause();
    }

    public void Resume()
    {
        playState = PlayState.Playing;
        if (_audioSource.IsAlive())
            _audioSource.Unpause();
    }

    public void SetVolume(float volume) => _audioSource.volume = volume;

    public void SetMute(bool isMute) => _audioSource.muted = isMute;

    public void SetPitch(float pitch) => _audioSource.pitch = pitch;

    public SoundSource GetAudioSource() => _audioSource;

    public void Destroy()
    {
        if (_audioSource.IsAlive())
            _audioSource.Destroy();
    }
}
