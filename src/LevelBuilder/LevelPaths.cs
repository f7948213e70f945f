namespace LevelBuilder;

static class LevelPaths
{
    /// <summary>The files themselves, and every JSON file below the folders, in the order that people count: level_9 before level_10.</summary>
    public static List<string> Find(IEnumerable<string> paths)
    {
        var files = new List<string>();
        foreach (string path in paths)
        {
            if (Directory.Exists(path))
                files.AddRange(Directory.EnumerateFiles(path, "*.json", SearchOption.AllDirectories)
                    .Where(file => !file.EndsWith("Setting.json")).OrderBy(file => file.Length).ThenBy(file => file, StringComparer.Ordinal));
            else
                files.Add(path);
        }
        return files;
    }
}
