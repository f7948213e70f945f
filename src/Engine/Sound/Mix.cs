namespace Engine;

/// <summary>All voices added up, as the loudspeakers get them. The sound device takes it on a thread of its own.</summary>
sealed class Mix
{
    /// <summary>Where many loud sounds meet, all of them are held below this; a single sound never comes near it.</summary>
    const float Ceiling = 0.9f;

    /// <summary>Seconds until the mix is at its full loudness again.</summary>
    const float Recovery = 0.3f;

    readonly Lock _guard = new();
    readonly List<Voice> _voices = [];
    float _limit = 1, _level = 1;

    /// <summary>While it is, the voices stand still and nothing is heard.</summary>
    public volatile bool isPaused;

    public void Add(Voice voice)
    {
        lock (_guard)
            _voices.Add(voice);
    }

    /// <summary>Fills in what comes next, 48,000 samples a second.</summary>
    public void Take(Span<float> samples)
    {
        samples.Clear();
        float wanted = isPaused ? 0 : 1;
        if (_level == 0 && wanted == 0)
            return;
        lock (_guard)
        {
            for (int i = _voices.Count - 1; i >= 0; i--)
            {
                if (!_voices[i].AddTo(samples))
                    _voices.RemoveAt(i);
            }
        }
        foreach (ref float sample in samples)
        {
            _level = Voice.Fade(_level, wanted);
            _limit = Math.Min(_limit + 1 / (Recovery * SoundClip.Rate), Ceiling / Math.Max(MathF.Abs(sample), Ceiling));
            sample *= _limit * _level;
        }
    }
}
