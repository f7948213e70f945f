namespace Levels;

/// <summary>A delivered sequence of levels, as its file holds it.</summary>
public sealed class SequenceJson
{
    /// <summary>The version of the format; only 1 is read.</summary>
    public int format;

    /// <summary>The same as the file's name without its extension.</summary>
    public string? name;

    /// <summary>Where the levels lie, with {id} in place of each id.</summary>
    public string? levelFile;

    public int[]? levelIds;

    /// <summary>Whether a text may name a sequence: names become part of addresses and paths.</summary>
    public static bool IsValidName(string? name) =>
        !string.IsNullOrEmpty(name) && name.All(static letter => char.IsAsciiLetterOrDigit(letter) || "()+-._".Contains(letter));
}
