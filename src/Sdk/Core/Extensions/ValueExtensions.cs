using System.Globalization;
using System.Reactive.Subjects;

namespace Pelko;

public static class MathUtils
{
    /// <summary>Entry n + offset of 1, 1, 2, 3, 5..., counted from 0. Past the 64-bit range it stays at the greatest value.</summary>
    public static long Fibonacci(int n, int offset)
    {
        long last = 0, value = 1;
        for (int i = 0; i < (long)n + offset; i++)
        {
            if (value > long.MaxValue - last)
                return long.MaxValue;
            (last, value) = (value, last + value);
        }
        return value;
    }
}

public static class NumberExtensions
{
    public static int Clamp(this int value, int min, int max) => Math.Clamp(value, min, max);

    public static long Clamp(this long value, long min, long max) => Math.Clamp(value, min, max);

    public static double Clamp(this double value, double min, double max) => Math.Clamp(value, min, max);

    public static float Clamp(this float value, float min, float max) => Math.Clamp(value, min, max);
}

public static class StringExtensions
{
    /// <summary>Shows only the ends of a secret; one too short for that is hidden as a whole.</summary>
    public static string ToSecretString(this string? value, int maxVisible)
    {
        if (string.IsNullOrEmpty(value))
            return "";
        if (value.Length <= 2 * maxVisible)
            return new string('*', value.Length);
        return value[..maxVisible] + new string('*', value.Length - 2 * maxVisible) + value[^maxVisible..];
    }

    /// <summary>"unknown" in place of nothing, as reports want it.</summary>
    public static string ValueOrUnknown(this string? value) => string.IsNullOrEmpty(value) ? "unknown" : value;
}

public static class StringExtention
{
    public static bool IsNullOrEmpty([System.Diagnostics.CodeAnalysis.NotNullWhen(false)] this string? text) => string.IsNullOrEmpty(text);
}

public static class ObjectExtension
{
    public static bool IsNull([System.Diagnostics.CodeAnalysis.NotNullWhen(false)] this object? value) => value is null;

    public static bool IsNotNull([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this object? value) => value is not null;
}

public static class DictionaryExtensions
{
    /// <summary>Every value as its invariant text, null as the empty one.</summary>
    public static Dictionary<string, string> ToStringDictionary<T>(this IEnumerable<KeyValuePair<string, T>>? map) =>
        map?.ToDictionary(entry => entry.Key, entry => Convert.ToString(entry.Value, CultureInfo.InvariantCulture) ?? "") ?? [];

    /// <summary>"{key: value, key: value}", or "null".</summary>
    public static string ToFullString<K, V>(this IEnumerable<KeyValuePair<K, V>>? map) =>
        map is null ? "null" : "{" + string.Join(", ", map.Select(entry => $"{entry.Key}: {entry.Value}")) + "}";
}

public static class EnumConvert
{
    /// <summary>The default for a number that no member has.</summary>
    public static T SafeConvert<T>(int value, T defaultValue) where T : struct, Enum
    {
        var member = (T)Enum.ToObject(typeof(T), value);
        return Enum.IsDefined(member) ? member : defaultValue;
    }
}

public static class SubjectExtensions
{
    /// <summary>Publishes only a value that differs from the present one.</summary>
    public static void AddIfChanged<T>(this BehaviorSubject<T> subject, T value)
    {
        if (!Equals(subject.Value, value))
            subject.OnNext(value);
    }
}

public static class PelkoFoundation
{
    /// <summary>Runs the action; a failure is only logged.</summary>
    public static void SafeRun(Action action)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            Log.W("[SafeRun] Error: " + e.Message);
        }
    }
}
