namespace Authoring;

static class Spread
{
    /// <summary>Mean and population standard deviation, in single precision. At least one value.</summary>
    public static (float Mean, float Deviation) Of(IEnumerable<int> values)
    {
        float sum = 0, squares = 0;
        var count = 0;
        foreach (var value in values)
        {
            sum += value;
            squares += (float)value * value;
            count++;
        }
        var mean = sum / count;
        return (mean, MathF.Sqrt(MathF.Max(0, squares / count - mean * mean)));
    }
}
