namespace Engine;

/// <summary>An asset that can't be had. The message names the file, the line where there is one, and what was expected.</summary>
public sealed class AssetException(string message, Exception? cause = null) : Exception(message, cause);
