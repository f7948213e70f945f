namespace Authoring;

static class Spread
{
    /// <summary>Mean and population standard deviation, in single precision. At least one value.</summary>
    public static (float Mean, float Deviation) Of(IEnumerable<int> values)
    {
        float sum = 0, squares = 0;
        int count = 0;
        foreach (int value in values)
        {
            sum += value;
            squares += (float)value * value;
            count++;
        }
        float mean = sum / count;
        return (mean, MathF.Sqrt(MathF.Max(0, squares / count - mean * mean)));
    }
}
