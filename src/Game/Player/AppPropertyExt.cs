using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text.Json;
using Pelko;

namespace QXGame;

/// <summary>Lists of integers in the property store, and writes that spare it what has not changed.</summary>
public static class AppPropertyExt
{
    /// <summary>An absent or unreadable list is empty.</summary>
    public static List<int> GetIntListProperty(this PelkoProperty store, PropertyKey key) => DeserializeIntList(store.GetString(key));

    /// <inheritdoc cref="GetIntListProperty"/>
    public static async Task<List<int>> GetIntListPropertyAsync(this AppProperty store, PropertyKey key) =>
        DeserializeIntList(await store.GetString(key, ""));

    public static void SetIntListProperty(this PelkoProperty store, PropertyKey key, List<int>? list) => store.SetString(key, SerializeIntList(list));

    public static Task SetIntListPropertyAsync(this AppProperty store, PropertyKey key, List<int>? list) => store.SetString(key, SerializeIntList(list));

    public static void SetIntListProperty(this PropertyBundle bundle, PropertyKey key, List<int>? list) => bundle.SetString(key, SerializeIntList(list));

    /// <summary>An absent key is written whatever the value.</summary>
    /// <returns>Whether anything was written, like all of these.</returns>
    public static bool SetIntListPropertyIfChanged(this PelkoProperty store, PropertyKey key, List<int>? list)
    {
        var text = Write(list, stackalloc char[512]);
        if (store.GetStringOrNull(key) is { } stored && text.Text.SequenceEqual(stored))
        {
            text.Clear();
            return false;
        }
        store.SetString(key, text.ToStringAndClear());
        return true;
    }

    /// <inheritdoc cref="SetIntListPropertyIfChanged"/>
    public static bool SetIntIfChanged(this PelkoProperty store, PropertyKey key, int value) => store.SetLongIfChanged(key, value);

    /// <inheritdoc cref="SetIntListPropertyIfChanged"/>
    public static bool SetLongIfChanged(this PelkoProperty store, PropertyKey key, long value)
    {
        if (PropertyText.ToLong(store.GetStringOrNull(key)) == value)
            return false;
        store.SetLong(key, value);
        return true;
    }

    /// <inheritdoc cref="SetIntListPropertyIfChanged"/>
    public static bool SetStringIfChanged(this PelkoProperty store, PropertyKey key, string text)
    {
        if (store.GetStringOrNull(key) == text)
            return false;
        store.SetString(key, text);
        return true;
    }

    /// <summary>The default also for a text that is no whole number.</summary>
    public static long GetLongProperty(this PelkoProperty store, PropertyKey key, long defaultValue) =>
        PropertyText.ToLong(store.GetStringOrNull(key)) ?? defaultValue;

    /// <summary>Text such as [3,1,7,2]. Never fails: what can't be read is an empty list.</summary>
    public static List<int> DeserializeIntList(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return [];
        try
        {
            return JsonSerializer.Deserialize<List<int>>(text) ?? [];
        }
        catch (JsonException)
        {
            return [];
        }
    }

    /// <summary>An empty list is the empty text.</summary>
    public static string SerializeIntList(List<int>? list) => Write(list, stackalloc char[512]).ToStringAndClear();

    /// <summary>Without making a string, since most lists turn out not to have changed.</summary>
    static DefaultInterpolatedStringHandler Write(List<int>? list, Span<char> space)
    {
        var text = new DefaultInterpolatedStringHandler(0, 0, CultureInfo.InvariantCulture, space);
        foreach (int number in list ?? [])
        {
            text.AppendLiteral(text.Text.IsEmpty ? "[" : ",");
            text.AppendFormatted(number);
        }
        if (!text.Text.IsEmpty)
            text.AppendLiteral("]");
        return text;
    }
}
