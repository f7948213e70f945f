namespace Engine;

/// <summary>Small values that outlive the program, one file in the player's folder.</summary>
/// <remarks>
/// Reads and writes are in memory. <see cref="Save"/> writes a temporary file and then replaces the old one, so that a
/// half-written file is never read. A value read as another type gives the fallback.
/// </remarks>
public static class Preferences
{
    public static int GetInt(string key, int fallback = 0) => throw new NotImplementedException();

    public static float GetFloat(string key, float fallback = 0) => throw new NotImplementedException();

    public static string GetString(string key, string fallback = "") => throw new NotImplementedException();

    public static void Set(string key, int value) => throw new NotImplementedException();

    public static void Set(string key, float value) => throw new NotImplementedException();

    public static void Set(string key, string value) => throw new NotImplementedException();

    public static bool Has(string key) => throw new NotImplementedException();

    public static void Delete(string key) => throw new NotImplementedException();

    /// <summary>Puts all changes on the disk before it returns; nothing to do when nothing changed.</summary>
    public static void Save() => throw new NotImplementedException();
}
