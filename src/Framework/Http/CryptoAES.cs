using System.Security.Cryptography;
using System.Text;

namespace TQ;

/// <summary>
/// Makes texts unreadable on their way to the backend, which holds the same pair of settings. Equal texts look equal, and nothing tells
/// whether one was changed: that is left to HTTPS.
/// </summary>
public static class CryptoAES
{
    /// <returns>Base64.</returns>
    /// <exception cref="InvalidOperationException">The game's settings hold no key.</exception>
    public static string Encrypt(string? plainText)
    {
        using var aes = Open();
        return Convert.ToBase64String(aes.EncryptCbc(Encoding.UTF8.GetBytes(plainText ?? ""), Define.Crypto.aesIv));
    }

    /// <inheritdoc cref="Encrypt"/>
    /// <exception cref="FormatException">The text is no Base64.</exception>
    /// <exception cref="CryptographicException">It was not made with this key, or is damaged.</exception>
    public static string Decrypt(string cipherText)
    {
        using var aes = Open();
        return Encoding.UTF8.GetString(aes.DecryptCbc(Convert.FromBase64String(cipherText), Define.Crypto.aesIv)).TrimStart('\uFEFF');
    }

    static Aes Open()
    {
        var aes = Aes.Create();
        aes.Key = Define.Crypto.aesKey;
        return aes;
    }
}
