namespace Engine;

/// <summary>An asset that can't be had. The message names the file, the line where there is one, and what was expected.</summary>
public sealed class AssetException(string message, Exception? cause = null) : Exception(message, cause)
{
    /// <summary>A fault in an authored file, told as "file(line): message".</summary>
    public static AssetException At(string file, int line, string message, Exception? cause = null) => new($"{file}({line}): {message}", cause);
}
