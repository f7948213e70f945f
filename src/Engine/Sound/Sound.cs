namespace Engine;

/// <summary>A sound in memory, synthesised from a text score when it is loaded.</summary>
public sealed class SoundClip
{
    internal SoundClip(float[] samples) => Samples = samples;

    /// <summary>Mono, 48,000 a second.</summary>
    internal float[] Samples { get; }

    /// <summary>Seconds.</summary>
    public float Length => Samples.Length / 48000f;

    /// <exception cref="AssetException">Names file, line and what was expected.</exception>
    public static SoundClip Parse(string score, string file) => throw new NotImplementedException();
}

/// <summary>Plays one clip at a time. Without a sound device time runs on just the same.</summary>
public sealed class SoundSource : Component
{
    [Optional] public SoundClip? clip;
    public bool loop;

    /// <summary>From 0 to 1.</summary>
    public float volume = 1;

    /// <summary>Silent, while the clip runs on.</summary>
    public bool muted;

    /// <summary>2 plays twice as fast and an octave higher.</summary>
    public float pitch = 1;

    /// <summary>Seconds into the clip; begins anew with each loop.</summary>
    public float Position { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    /// <summary>True from <see cref="Play"/> until the clip's end, a stop or a pause.</summary>
    public bool IsPlaying => throw new NotImplementedException();

    /// <summary>Begins the clip at its start.</summary>
    public void Play() => throw new NotImplementedException();

    public void Stop() => throw new NotImplementedException();

    public void Pause() => throw new NotImplementedException();

    public void Unpause() => throw new NotImplementedException();
}

/// <summary>Keeps the time of all sources, and hands them to the sound device where there is one.</summary>
sealed class Mixer : IDisposable
{
    public void Advance(double seconds)
    {
    }

    public void Dispose()
    {
    }
}
