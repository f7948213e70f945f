using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>
/// Keys of one number, two, or a colour over time, with the same easing from each to the next. In templates: "0 0.96, 0.35 1",
/// seconds and value.
/// </summary>
public sealed class KeyLine
{
    readonly float[] _times;
    readonly Vector4[] _values;
    readonly int _width;
    readonly Ease _ease;

    KeyLine(float[] times, Vector4[] values, int width, Ease ease)
    {
        _times = times;
        _values = values;
        _width = width;
        _ease = ease;
    }

    /// <summary>How many numbers the keys have: 1, 2, or 4 for colours.</summary>
    internal int Width => _width;

    /// <exception cref="FormatException">Says what was expected.</exception>
    public static KeyLine Parse(string text)
    {
        var keys = text.Split(',', StringSplitOptions.TrimEntries);
        var times = new float[keys.Length];
        var values = new Vector4[keys.Length];
        int width = 0;
        for (int i = 0; i < keys.Length; i++)
        {
            var parts = keys[i].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (parts.Length is < 2 or > 3)
                throw Fault(text);
            times[i] = Number(parts[0], text);
            int found = parts.Length == 3 ? 2 : parts[1][0] == '#' ? 4 : 1;
            if ((width != 0 && found != width) || (i > 0 && times[i] < times[i - 1]))
                throw Fault(text);
            width = found;
            values[i] = found == 4 ? Color.Parse(parts[1]).ToVector() : new Vector4(Number(parts[1], text), found == 2 ? Number(parts[2], text) : 0, 0, 0);
        }
        return new KeyLine(times, values, width, Ease.Default);
    }

    /// <summary>The same keys with another easing between them.</summary>
    internal KeyLine With(Ease ease) => new(_times, _values, _width, ease);

    /// <summary>Before the first key the first value holds, after the last one the last.</summary>
    internal Vector4 At(float time)
    {
        int next = 0;
        while (next < _times.Length && _times[next] <= time)
            next++;
        if (next == 0 || next == _times.Length)
            return _values[Math.Max(next - 1, 0)];
        float part = (time - _times[next - 1]) / (_times[next] - _times[next - 1]);
        return Vector4.Lerp(_values[next - 1], _values[next], _ease.Of(part));
    }

    static float Number(string part, string text) =>
        float.TryParse(part, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number : throw Fault(text);

    static FormatException Fault(string text) =>
        new($"'{text}' are no keys: write 'seconds value, seconds value' with growing times and values of one kind");
}
