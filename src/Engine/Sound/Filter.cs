namespace Engine;

/// <summary>A second-order filter that can be tuned while sound runs through it.</summary>
struct Filter
{
    float _a0, _a1, _a2, _b1, _b2;
    float _in1, _in2, _out1, _out2;

    /// <param name="q">The middle pitch divided by the width of what passes.</param>
    public void PassAround(float pitch, float q)
    {
        var (sin, cos) = Angle(pitch);
        float alpha = sin / (2 * q), scale = 1 / (1 + alpha);
        (_a0, _a1, _a2) = (alpha * scale, 0, -alpha * scale);
        (_b1, _b2) = (-2 * cos * scale, (1 - alpha) * scale);
    }

    public void PassBelow(float pitch)
    {
        var (sin, cos) = Angle(pitch);
        float alpha = sin / MathF.Sqrt(2), scale = 1 / (1 + alpha);
        (_a0, _a1, _a2) = ((1 - cos) / 2 * scale, (1 - cos) * scale, (1 - cos) / 2 * scale);
        (_b1, _b2) = (-2 * cos * scale, (1 - alpha) * scale);
    }

    public float Pass(float value)
    {
        float passed = _a0 * value + _a1 * _in1 + _a2 * _in2 - _b1 * _out1 - _b2 * _out2;
        (_in2, _in1) = (_in1, value);
        (_out2, _out1) = (_out1, passed);
        return passed;
    }

    static (float Sin, float Cos) Angle(float pitch) => MathF.SinCos(MathF.Tau * Math.Min(pitch / SoundClip.Rate, 0.49f));
}
