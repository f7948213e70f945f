namespace Engine;

/// <summary>Keeps the time of all sources that play, and hands them to the sound device where there is one.</summary>
sealed class Mixer : IDisposable
{
    readonly List<SoundSource> playing = [];
    SoundDevice? device;
    bool wasPaused;

    /// <summary>Makes audible what plays from now on. Without a device the game stays silent.</summary>
    public void OpenDevice() => device = SoundDevice.TryOpen();

    /// <summary>Sounds stand still while the program is set aside.</summary>
    public void SetPaused(bool paused)
    {
        wasPaused |= paused;
        device?.SetPaused(paused);
    }

    public void Begin(SoundSource source)
    {
        if (!playing.Contains(source))
            playing.Add(source);
        if (device is null)
            return;
        source.Voice ??= device.MakeVoice();
        source.Voice.Begin(source.clip!.samples, (int)(source.Position * SoundClip.Rate));
        source.Voice.Follow(source);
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
