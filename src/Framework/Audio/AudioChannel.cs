using Engine;

namespace TQ;

/// <summary>The agents of one <see cref="SoundType"/>, with the volume and the mute that they share and the player keeps.</summary>
sealed class AudioChannel(SoundType type, string volumeKey, string muteKey)
{
    const float DefaultVolume = 1;

    readonly List<AudioAgent> _agents = [];
    float _volume = DefaultVolume;
    bool _mute;

    /// <summary>From 0 to 1. Setting it changes what plays now, and is stored.</summary>
    public float Volume
    {
        get => _volume;
        set
        {
            _volume = value;
            foreach (var agent in _agents)
                agent.SetVolume(value);
            App.LocalStorage.SetData(volumeKey, value);
        }
    }

    /// <inheritdoc cref="Volume"/>
    public bool Mute
    {
        get => _mute;
        set
        {
            _mute = value;
            foreach (var agent in _agents)
                agent.SetMute(value);
            App.LocalStorage.SetData(muteKey, value ? 1 : 0);
        }
    }

    public void AddAgents(Node root, int count)
    {
        for (int i = 0; i < count; i++)
            _agents.Add(new AudioAgent(root, type));
    }

    public void RestoreVolume() => Volume = App.LocalStorage.GetData(volumeKey, DefaultVolume);

    public void RestoreMute() => Mute = App.LocalStorage.GetData(muteKey, 0) == 1;

    public void Update()
    {
        foreach (var agent in _agents)
            agent.OnUpdate();
    }

    /// <summary>The first free agent. Without one, the agent that is furthest into its sound is stopped and taken.</summary>
    public (AudioAgent Agent, int Index) PopFreeAgent()
    {
        int furthest = 0;
        for (int i = 0; i < _agents.Count; i++)
        {
            if (_agents[i].playState == PlayState.Free)
                return (_agents[i], i);
            if (_agents[i].Position > _agents[furthest].Position)
                furthest = i;
        }
        _agents[furthest].Stop();
        LogKit.W($"强制停止播放器：{_agents.Count}");
        return (_agents[furthest], furthest);
    }

    /// <returns>Null, with a warning, when the channel has no agent of this index.</returns>
    public AudioAgent? Find(int index, string warning)
    {
        if (index >= 0 && index < _agents.Count)
            return _agents[index];
        LogKit.W($"{warning}{index}");
        return null;
    }

    public void Destroy()
    {
        foreach (var agent in _agents)
            agent.Destroy();
        _agents.Clear();
    }
}
