namespace TQ;

/// <summary>Scrambles package files when the game is built for shipping.</summary>
public static class EncryptoHTXOR
{
    /// <summary>Scrambles the bytes in place with the keys that the game reads them with.</summary>
    public static byte[] Scramble(byte[] plain) => HeadTailScramble.XORBytes(plain, Define.Crypto.HKEY, Define.Crypto.TKEY);

    /// <returns>The file's content, scrambled, or null when it can't be read.</returns>
    public static byte[]? Encrypt(string path, byte headKey = 0, byte tailKey = 0)
    {
        try
        {
            return HeadTailScramble.XORBytes(File.ReadAllBytes(path), headKey, tailKey);
        }
        catch (Exception failure)
        {
            LogKit.I($"Encrypt {path} failed");
            LogKit.I(failure);
            return null;
        }
    }
}
