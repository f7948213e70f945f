namespace Engine;

/// <summary>All voices added up, as the loudspeakers get them. The sound device takes it on a thread of its own.</summary>
sealed class Mix
{
    /// <summary>Where many loud sounds meet, all of them are held below this; a single sound never comes near it.</summary>
    const float Ceiling = 0.9f;

    /// <summary>Seconds until the mix is at its full loudness again.</summary>
    const float Recovery = 0.3f;

    readonly Lock guard = new();
    readonly List<Voice> voices = [];
    float limit = 1, level = 1;

    /// <summary>While it is, the voices stand still and nothing is heard.</summary>
    public volatile bool isPaused;

    public void Add(Voice voice)
    {
        lock (guard)
            voices.Add(voice);
    }

    /// <summary>Fills in what comes next, 48,000 samples a second.</summary>
    public void Take(Span<float> samples)
    {
        samples.Clear();
        float wanted = isPaused ? 0 : 1;
        if (level == 0 && wanted == 0)
            return;
        lock (guard)
        {
            for (int i = voices.Count - 1; i >= 0; i--)
            {
                if (!voices[i].AddTo(samples))
                    voices.RemoveAt(i);
            }
        }
        foreach (ref float sample in samples)
        {
            level = Voice.Fade(level, wanted);
            limit = Math.Min(limit + 1 / (Recovery * SoundClip.Rate), Ceiling / Math.Max(MathF.Abs(sample), Ceiling));
            sample *= limit * level;
        }
    }
}
