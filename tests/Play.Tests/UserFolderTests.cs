using Desktop;
using Engine;

namespace Play.Tests;

public sealed class UserFolderTests : IDisposable
{
    readonly string _home = Directory.CreateTempSubdirectory("arrows-folders-").FullName;

    [Fact]
    public void SecondCopyLeavesTheFolderAlone()
    {
        var path = Path.Combine(_home, "player");
        using (UserFolder.Open(path))
            Assert.Contains(path, Assert.Throws<HostException>(() => UserFolder.Open(path)).Message);
        using var later = UserFolder.Open(path);
        Assert.Equal(path, later.Path);
    }

    [Fact]
    public void FolderThatCannotBeWrittenIsReplacedUntilTheEnd()
    {
        var file = Path.Combine(_home, "file");
        File.WriteAllText(file, "");
        string path;
        using (var lost = UserFolder.Open(Path.Combine(file, "player")))
        {
            path = lost.Path;
            File.WriteAllText(Path.Combine(path, "progress"), "1");
        }
        Assert.False(Directory.Exists(path));
    }

    public void Dispose() => Directory.Delete(_home, true);
}
