namespace Engine;

/// <summary>A sound in memory, synthesised from a text score when it is loaded.</summary>
public sealed class SoundClip
{
    internal const int Rate = 48000;

    internal SoundClip(float[] samples) => Samples = samples;

    /// <summary>Mono, <see cref="Rate"/> a second.</summary>
    internal float[] Samples { get; }

    /// <summary>Seconds.</summary>
    public float Length => (float)Samples.Length / Rate;

    /// <summary>Reads and plays a <see cref="Score"/>; may take a while, on any thread.</summary>
    /// <exception cref="AssetException">Names file, line and what was expected.</exception>
    public static SoundClip Parse(string score, string file) => new(Score.Parse(score, file).Render());
}
