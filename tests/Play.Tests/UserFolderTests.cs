using Desktop;
using Engine;
using Pelko;

namespace Play.Tests;

public sealed class UserFolderTests : IDisposable
{
    static readonly Static<Runs> _runs = new();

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

    [Fact]
    public async Task NoGameWritesToTheDatabaseThatTheOneBeforeLeftOpen()
    {
        var (file, moved) = (Path.Combine(_home, "player", "runs.db"), Path.Combine(_home, "moved.db"));
        using (var player = new Player($"--user {Path.GetDirectoryName(file)}"))
        {
            NoteRun();
            player.Kill();
            NoteRun();
        }
        File.Move(file, moved);
        var database = await SqliteDatabase.Open(moved);
        Assert.Equal(2, (await database.Query("runs")).Count);
        await database.Close();
    }

    public void Dispose() => Directory.Delete(_home, true);

    static void NoteRun()
    {
        _runs.Value = new Runs();
        _runs.Value.InitDatabase().Wait();
        _runs.Value.GetDatabase().Execute("INSERT INTO runs VALUES (1)").Wait();
    }

    sealed class Runs : AppDatabase
    {
        public override string DbName => "runs";

        public override int Version => 1;

        public override IReadOnlyList<Func<SqliteTransaction, Task<bool>>> TableCreators =>
        [
            static async transaction =>
            {
                await transaction.Execute("CREATE TABLE runs (one INTEGER)").ConfigureAwait(false);
                return true;
            },
        ];
    }
}
