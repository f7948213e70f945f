using System.Diagnostics;
using Engine;

namespace TQ;

/// <summary>Reads scrambled package files. Any thread may call.</summary>
public static class DecryptoHTXOR
{
    /// <summary>Restores the bytes in place; handed to the package manager for all packed files.</summary>
    public static byte[] Unscramble(byte[] packed)
    {
        long start = Stopwatch.GetTimestamp();
        HeadTailScramble.XORBytes(packed, Define.Crypto.HKEY, Define.Crypto.TKEY);
        // It comes for every packed file, so a logger that the game has set is spared it.
        EngineLog.Info($"解密耗时 = {(long)Stopwatch.GetElapsedTime(start).TotalMilliseconds} ms");
        return packed;
    }

    /// <returns>The file's plain content, or null when it can't be read; the reason is logged.</returns>
    public static MemoryStream? DecryptStream(string path)
    {
        try
        {
            return new MemoryStream(Unscramble(File.ReadAllBytes(path)));
        }
        catch (Exception failure)
        {
            LogKit.E($"DecryptStream {path} failed, {failure}");
            return null;
        }
    }
}
