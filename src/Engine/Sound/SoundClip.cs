namespace Engine;

/// <summary>A sound in memory, synthesised from a text score when it is loaded.</summary>
public sealed class SoundClip
{
    internal const int Rate = 48000;
    internal readonly float[] samples;

    internal SoundClip(float[] samples) => this.samples = samples;

    /// <summary>Mono, 48,000 a second, from -1 to 1.</summary>
    public IReadOnlyList<float> Samples => samples;

    /// <summary>Seconds.</summary>
    public float Length => (float)samples.Length / Rate;

    /// <summary>Reads and plays a <see cref="Score"/>; may take a while, on any thread.</summary>
    /// <exception cref="AssetException">Names file, line and what was expected.</exception>
    public static SoundClip Parse(string score, string file) => new(Score.Parse(score, file).Render());
}
