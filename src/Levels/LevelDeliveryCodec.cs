using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace Levels;

/// <summary>
/// Packs the level and sequence files that players fetch: JSON, compressed and encrypted, under names that tell nothing. The
/// server's side and the game share the keys. Any thread may use it.
/// </summary>
/// <param name="pathSecret">Makes the names.</param>
/// <param name="aesKey1">16 bytes.</param>
public sealed class LevelDeliveryCodec(byte[] pathSecret, byte[] aesKey1)
{
    public const string PathPrefix = "lv/";

    /// <summary>The largest packed file that is read, and the largest text that is packed or comes out.</summary>
    public const int MaxEncodedBytes = MaxDecodedBytes + 0x10000, MaxDecodedBytes = 0x400000;

    const int TokenBytes = 12, VectorBytes = 16, ChunkBytes = 81920;

    static readonly UTF8Encoding _strictUtf8 = new(false, throwOnInvalidBytes: true);

    /// <summary>What every packed file begins with.</summary>
    public static ReadOnlySpan<byte> Magic => "QXJ1"u8;

    static ReadOnlySpan<byte> GzipMagic => [0x1F, 0x8B];

    /// <summary>The name under which a server hands out a file such as "main/level/12.json".</summary>
    public string? ToCdnPath(string? logicalPath) => string.IsNullOrEmpty(logicalPath)
        ? null
        : PathPrefix + Convert.ToHexStringLower(HMACSHA256.HashData(pathSecret, Encoding.UTF8.GetBytes(logicalPath)).AsSpan(0, TokenBytes));

    /// <exception cref="InvalidOperationException">The text is too long.</exception>
    public byte[] Encode(string? compactJson)
    {
        var text = _strictUtf8.GetBytes(compactJson ?? "");
        if (text.Length > MaxDecodedBytes)
            throw new InvalidOperationException($"LevelDelivery JSON exceeds {MaxDecodedBytes} bytes");
        using var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.Optimal, leaveOpen: true))
            gzip.Write(text);
        var vector = RandomNumberGenerator.GetBytes(VectorBytes);
        using var aes = MakeAes();
        return [.. Magic, .. vector, .. aes.EncryptCbc(packed.GetBuffer().AsSpan(0, (int)packed.Length), vector)];
    }

    /// <returns>Null for whatever can't be read; nothing is thrown.</returns>
    public string? Decode(byte[]? bytes) => Decode(bytes, out _);

    /// <param name="unexpectedEncoding">The bytes are of another format altogether.</param>
    /// <inheritdoc cref="Decode(byte[])"/>
    public string? Decode(byte[]? bytes, out bool unexpectedEncoding)
    {
        unexpectedEncoding = false;
        if (bytes is null || bytes.Length > MaxEncodedBytes)
            return null;
        unexpectedEncoding = !bytes.AsSpan().StartsWith(Magic);
        if (unexpectedEncoding || bytes.Length <= Magic.Length + VectorBytes)
            return null;
        try
        {
            using var aes = MakeAes();
            var packed = aes.DecryptCbc(bytes.AsSpan(Magic.Length + VectorBytes), bytes.AsSpan(Magic.Length, VectorBytes));
            unexpectedEncoding = !packed.AsSpan().StartsWith(GzipMagic);
            return unexpectedEncoding ? null : Unpack(packed);
        }
        catch (Exception fault) when (fault is CryptographicException or InvalidDataException or DecoderFallbackException)
        {
            return null;
        }
    }

    Aes MakeAes()
    {
        var aes = Aes.Create();
        aes.Key = aesKey1;
        return aes;
    }

    /// <exception cref="InvalidDataException">The text is too long: a small file must not fill the memory.</exception>
    static string Unpack(byte[] packed)
    {
        using var gzip = new GZipStream(new MemoryStream(packed), CompressionMode.Decompress);
        using var text = new MemoryStream();
        var chunk = new byte[ChunkBytes];
        for (int count; (count = gzip.Read(chunk)) > 0; text.Write(chunk, 0, count))
        {
            if (text.Length + count > MaxDecodedBytes)
                throw new InvalidDataException("Too long");
        }
        var all = text.GetBuffer().AsSpan(0, (int)text.Length);
        return _strictUtf8.GetString(all.StartsWith(Encoding.UTF8.Preamble) ? all[Encoding.UTF8.Preamble.Length..] : all);
    }
}
