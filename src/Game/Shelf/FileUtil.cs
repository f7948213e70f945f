using System.Security.Cryptography;
using Engine;
using Pelko;

namespace QXGame;

/// <summary>Files that notice when somebody else has changed them: before the content stands its tag, made with a key of this installation.</summary>
public static class FileUtil
{
    const int TagBytes = 32, KeyBytes = 16;
    const string KeyName = "save.key";

    static readonly Static<byte[]> _key = new();

    static byte[] Key => _key.GetOrMake(ReadKey);

    /// <returns>Null for a file that is missing, damaged or not ours.</returns>
    public static byte[]? LoadFile(string path)
    {
        try
        {
            if (!File.Exists(path))
            {
                Log.W($"[FileStorageUtil] 文件不存在: {path}");
                return null;
            }
            var bytes = File.ReadAllBytes(path);
            if (bytes.Length < TagBytes)
                return null;
            var data = bytes[TagBytes..];
            if (CryptographicOperations.FixedTimeEquals(HMACSHA256.HashData(Key, data), bytes.AsSpan(0, TagBytes)))
                return data;
            Log.E($"Savefile is corrupt: {path}");
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.E($"[FileStorageUtil] 加载文件失败: {path}, 错误: {fault.Message}");
        }
        return null;
    }

    /// <summary>Replaces the file as a whole; a failure is logged and leaves it as it was. Nothing to save means no file.</summary>
    public static void SaveFile(string path, byte[]? data)
    {
        try
        {
            if (data is { Length: > 0 })
                SafeFile.Write(path, [.. HMACSHA256.HashData(Key, data), .. data]);
            else
                File.Delete(path);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.E($"[FileStorageUtil] 保存文件失败: {path}, 错误: {fault.Message}");
        }
    }

    static byte[] ReadKey()
    {
        var file = Path.Combine(Folders.Current.Persistent, KeyName);
        if (File.Exists(file) && File.ReadAllBytes(file) is { Length: KeyBytes } known)
            return known;
        var key = RandomNumberGenerator.GetBytes(KeyBytes);
        SafeFile.Write(file, key);
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(file, UnixFileMode.UserRead | UnixFileMode.UserWrite);
        return key;
    }
}
