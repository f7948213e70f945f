namespace Engine;

/// <summary>A clip on its way through a <see cref="Mix"/>. Changes of loudness and the end take a few milliseconds, so that they don't click.</summary>
sealed class Voice
{
    const float FadeSeconds = 0.005f;

    readonly float[] samples;
    double position;
    float gain;
    volatile float volume, pitch;
    volatile bool loop, hasEnded;

    public Voice(SoundSource source, SoundClip clip)
    {
        samples = clip.samples;
        position = source.Position * SoundClip.Rate;
        Follow(source);
        gain = position > 0 ? 0 : volume;
    }

    /// <summary>One sample's step of a loudness towards another.</summary>
    public static float Fade(float from, float to)
    {
        const float step = 1 / (FadeSeconds * SoundClip.Rate);
        return from + Math.Clamp(to - from, -step, step);
    }

    public void Follow(SoundSource source)
    {
        volume = source.muted ? 0 : Math.Clamp(source.volume, 0, 1);
        pitch = source.pitch;
        loop = source.loop;
    }

    public void End() => hasEnded = true;

    /// <returns>Whether more is to come.</returns>
    public bool AddTo(Span<float> sum)
    {
        float wanted = hasEnded ? 0 : volume, step = pitch;
        foreach (ref float sample in sum)
        {
            if (position >= samples.Length)
            {
                if (!loop)
                    return false;
                position %= samples.Length;
            }
            gain = Fade(gain, wanted);
            sample += gain * Sample();
            position += step;
        }
        return !hasEnded || gain > 0;
    }

    /// <summary>Between two samples lies their mixture.</summary>
    float Sample()
    {
        int before = (int)position, after = before + 1;
        float next = after < samples.Length ? samples[after] : loop ? samples[0] : 0;
        return samples[before] + (next - samples[before]) * (float)(position - before);
    }
}
