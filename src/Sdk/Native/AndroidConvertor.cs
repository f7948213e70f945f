using System.Collections;
using System.Globalization;

namespace Pelko.Norvex.Platform.Native;

/// <summary>Turns whatever a plugin hands over into maps, lists, texts, bools, ints, longs and doubles. May be used from any thread.</summary>
public static class AndroidConvertor
{
    const int DeepestNesting = 10;

    /// <summary>
    /// What has no plain form becomes its text, and so does all that is nested deeper than ten. Maps and lists leave out what is null.
    /// </summary>
    public static object? ToPlain(object? value) => ToPlain(value, 1);

    static object? ToPlain(object? value, int depth) => value switch
    {
        null or string or bool or int or long or double => value,
        float number => (double)number,
        decimal number when number % 1 != 0 => (double)number,
        IDictionary or IList when depth > DeepestNesting => CutOff(value),
        IDictionary map => ToMap(map, depth),
        IList list => list.Cast<object?>().Select(item => ToPlain(item, depth + 1)).OfType<object>().ToList(),
        _ => ToText(value),
    };

    static Dictionary<string, object?> ToMap(IDictionary map, int depth)
    {
        Dictionary<string, object?> plain = [];
        foreach (DictionaryEntry entry in map)
        {
            if (ToPlain(entry.Value, depth + 1) is { } value)
                plain[ToText(entry.Key)] = value;
        }
        return plain;
    }

    static string CutOff(object value)
    {
        Log.W($"递归深度超过限制 ({DeepestNesting})，停止转换", nameof(AndroidConvertor));
        return ToText(value);
    }

    static string ToText(object value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
}
