namespace Engine;

/// <summary>JSON by public fields and properties: exact names, unknown keys ignored, numbers also accepted as strings.</summary>
public static class Json
{
    /// <returns>The record, or null when the text is no JSON of that form; the reason is logged.</returns>
    public static T? TryRead<T>(string text) where T : class => throw new NotImplementedException();

    /// <exception cref="FormatException">Says where the text is wrong and what was expected.</exception>
    public static T Read<T>(string text, string source = "JSON") => throw new NotImplementedException();

    /// <summary>Compact text, keys in declaration order, enumerations as numbers.</summary>
    public static string Write<T>(T value, bool indented = false) => throw new NotImplementedException();

    /// <summary>Changes only the fields that the text holds; lists are replaced as a whole.</summary>
    /// <exception cref="FormatException">The text is wrong; the object is then unchanged.</exception>
    public static void Overwrite(string text, object target) => throw new NotImplementedException();
}
