using Engine;

namespace Desktop;

/// <summary>The folder with the player's files, held by one running copy at a time.</summary>
public sealed class UserFolder : IDisposable
{
    static readonly int[] _sharingErrors = [11, 35, 32];

    /// <summary>Null for a folder that is gone when the game ends.</summary>
    readonly FileStream? _hold;

    UserFolder(string path, FileStream? hold)
    {
        Path = path;
        _hold = hold;
    }

    public string Path { get; }

    /// <summary>Takes hold of the folder. One that can't be written is replaced by one that is gone when the game ends.</summary>
    /// <exception cref="HostException">Another copy of the game uses the folder.</exception>
    public static UserFolder Open(string path)
    {
        try
        {
            Directory.CreateDirectory(path);
            var file = System.IO.Path.Combine(path, "in-use");
            return new UserFolder(path, new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
        }
        catch (IOException failure) when (Array.IndexOf(_sharingErrors, failure.HResult & 0xFFFF) >= 0)
        {
            throw new HostException($"The game is already open.\nThis copy ends, since both would use\n{path}");
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            EngineLog.Warning($"{path} can't be written, so this time nothing is kept: {failure.Message}");
            return new UserFolder(Directory.CreateTempSubdirectory("arrows-").FullName, null);
        }
    }

    public void Dispose()
    {
        if (_hold is null)
            Directory.Delete(Path, true);
        else
            _hold.Dispose();
    }
}
