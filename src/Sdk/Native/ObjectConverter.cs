namespace Pelko.Norvex.Platform.Tools;

public static class ObjectConverter
{
    /// <summary>Takes a member's name, in its exact case, or a number.</summary>
    /// <exception cref="ArgumentException">It is neither.</exception>
    public static T ConvertToEnum<T>(string? source) where T : struct, Enum =>
        Enum.TryParse<T>(source, out var value) ? value : throw new ArgumentException($"{typeof(T).Name} is not a valid enum value", nameof(source));
}
