namespace Engine;

/// <summary>A second-order filter that can be tuned while sound runs through it.</summary>
struct Filter
{
    float a0, a1, a2, b1, b2;
    float in1, in2, out1, out2;

    /// <param name="q">The middle pitch divided by the width of what passes.</param>
    public void PassAround(float pitch, float q)
    {
        var (sin, cos) = Angle(pitch);
        float alpha = sin / (2 * q), scale = 1 / (1 + alpha);
        (a0, a1, a2) = (alpha * scale, 0, -alpha * scale);
        (b1, b2) = (-2 * cos * scale, (1 - alpha) * scale);
    }

    public void PassBelow(float pitch)
    {
        var (sin, cos) = Angle(pitch);
        float alpha = sin / MathF.Sqrt(2), scale = 1 / (1 + alpha);
        (a0, a1, a2) = ((1 - cos) / 2 * scale, (1 - cos) * scale, (1 - cos) / 2 * scale);
        (b1, b2) = (-2 * cos * scale, (1 - alpha) * scale);
    }

    public float Pass(float value)
    {
        float passed = a0 * value + a1 * in1 + a2 * in2 - b1 * out1 - b2 * out2;
        (in2, in1) = (in1, value);
        (out2, out1) = (out1, passed);
        return passed;
    }

    static (float Sin, float Cos) Angle(float pitch) => MathF.SinCos(MathF.Tau * Math.Min(pitch / SoundClip.Rate, 0.49f));
}
