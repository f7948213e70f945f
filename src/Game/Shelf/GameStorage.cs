using Engine;
using Pelko;
using TQ;

namespace QXGame;

/// <summary>Game data too large for the property store, one file each. Nothing needs it yet, so nobody initializes it.</summary>
public sealed class GameStorage : Singleton<GameStorage>
{
    public static string SaveFolder => Path.Combine(Folders.Current.Persistent, "QXSave");

    public UserLevelStorage? UserLevelStorage { get; private set; }

    public override void Initialize()
    {
        Log.I($"[UserFileStorage] {(Directory.Exists(SaveFolder) ? "存储文件夹已存在" : "创建存储文件夹")}: {SaveFolder}");
        Directory.CreateDirectory(SaveFolder);
        UserLevelStorage = new UserLevelStorage(SaveFolder);
        UserLevelStorage.Load();
    }
}

/// <summary>An object that is kept in a file of its own, as a whole.</summary>
public abstract class LocalStorageBase(string fileName, string saveFolder)
{
    readonly string _filePath = Path.Combine(saveFolder, fileName);

    /// <summary>Changed since it was loaded or saved.</summary>
    protected bool _dirty;

    public void Load()
    {
        DeserializeFromBytes(FileUtil.LoadFile(_filePath));
        _dirty = false;
    }

    public void Save()
    {
        FileUtil.SaveFile(_filePath, SerializeToBytes());
        _dirty = false;
    }

    /// <summary>Saves what has changed.</summary>
    public void Update()
    {
        if (_dirty)
            Save();
    }

    protected abstract byte[] SerializeToBytes();

    /// <param name="bytes">Null when there is no usable file.</param>
    protected abstract void DeserializeFromBytes(byte[]? bytes);
}

/// <summary>Holds nothing yet, so it has no file either.</summary>
public sealed class UserLevelStorage(string saveFolder) : LocalStorageBase("UserLevel", saveFolder)
{
    protected override byte[] SerializeToBytes() => [];

    protected override void DeserializeFromBytes(byte[]? bytes)
    {
    }
}
