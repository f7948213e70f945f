namespace Engine;

/// <summary>Keeps the time of all sources that play, and gives them a voice where somebody listens.</summary>
sealed class Mixer : IDisposable
{
    readonly List<SoundSource> playing = [];
    Mix? mix;
    SoundDevice? device;
    bool wasPaused;

    /// <summary>Makes audible what plays from now on. Without a device the game stays silent.</summary>
    public void OpenDevice()
    {
        device = SoundDevice.TryOpen(Listen());
        if (device is null)
            mix = null;
    }

    /// <summary>What plays from now on. Sounds that are over stay in it until somebody takes it.</summary>
    public Mix Listen() => mix ??= new Mix();

    /// <summary>Sounds stand still while the program is set aside.</summary>
    public void SetPaused(bool paused)
    {
        wasPaused |= paused;
        mix?.isPaused = paused;
    }

    public void Begin(SoundSource source, SoundClip clip)
    {
        if (!playing.Contains(source))
            playing.Add(source);
        source.Voice?.End();
        source.Voice = null;
        if (mix is not null)
            mix.Add(source.Voice = new Voice(source, clip));
    }

    public void Advance(double seconds)
    {
        if (wasPaused)
            seconds = 0;
        wasPaused = false;
        for (int i = playing.Count - 1; i >= 0; i--)
        {
            var source = playing[i];
            if (source.Advance(seconds))
                source.Voice?.Follow(source);
            else
                playing.RemoveAt(i);
        }
    }

    public void Dispose() => device?.Dispose();
}
