namespace Engine;

/// <summary>Where files lie: the player's own, those that may vanish, and those shipped with the program.</summary>
/// <param name="Persistent">The player's files; kept across updates.</param>
/// <param name="Temporary">May be emptied between two runs.</param>
/// <param name="Assets">The shipped assets: loose files or packed ones.</param>
public sealed record Folders(string Persistent, string Temporary, string Assets)
{
    public static Folders Current => Stage.Current.Settings.Folders;
}
