/// <summary>The assets of the source tree in which the tests were built.</summary>
static class AuthoredAssets
{
    public static string Folder { get; } = Find(new DirectoryInfo(AppContext.BaseDirectory));

    static string Find(DirectoryInfo? folder)
    {
        while (folder is not null && !File.Exists(Path.Combine(folder.FullName, "Assets", "packages.json")))
            folder = folder.Parent;
        return folder is null ? throw new DirectoryNotFoundException("The tests lie outside the source tree") : Path.Combine(folder.FullName, "Assets");
    }
}
