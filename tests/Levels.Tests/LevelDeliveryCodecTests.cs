using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace Levels.Tests;

public class LevelDeliveryCodecTests
{
    static readonly byte[] _key = [.. Enumerable.Range(0, 16).Select(static i => (byte)i)];

    readonly LevelDeliveryCodec _codec = new([.. Enumerable.Range(0, 32).Select(static i => (byte)i)], _key);

    [Theory]
    [InlineData("main/level/12.json", "lv/d55726662147c6241439c7ba")]
    [InlineData("daily/level/7.json", "lv/17cd233180b54312c5a3e883")]
    [InlineData("main/seq/s1.json", "lv/3ef09b40cd7000924afcc59d")]
    [InlineData("", null)]
    public void NamesDependOnThePathAlone(string path, string? name) => Assert.Equal(name, _codec.ToCdnPath(path));

    [Theory]
    [InlineData("51584a31101112131415161718191a1b1c1d1e1fc9b9b02f532d2e1f39c2196597774424431b617b4c6c556fe3883d6400a66f98", """{"a":1}""", false)]
    [InlineData("51584a31101112131415161718191a1b1c1d1e1f2c9fb6592857d4c6ae8622ca5463c017", null, true)] // Not compressed.
    [InlineData("51584a31101112131415161718191a1b1c1d1e1f", null, false)] // Nothing in it.
    [InlineData("7b226122", null, true)] // As it was written.
    public void FilesOfTheFormatAreReadAndOthersKnown(string hex, string? text, bool isUnexpected)
    {
        Assert.Equal(text, _codec.Decode(Convert.FromHexString(hex), out bool unexpected));
        Assert.Equal(isUnexpected, unexpected);
    }

    /// <summary>It would pass for a copy that needs no levels from afar.</summary>
    [Fact]
    public void OneKeyAloneIsAFault() =>
        Assert.Throws<FormatException>(() => new DeliverySource { aesKey1 = Convert.ToBase64String(_key) }.MakeCodec());

    [Fact]
    public void WhatIsPackedComesOutAndNothingLargerThanAllowed()
    {
        var longest = new string('a', LevelDeliveryCodec.MaxDecodedBytes);
        Assert.Equal("猫 {}", _codec.Decode(_codec.Encode("猫 {}")));
        Assert.NotEqual(_codec.Encode("{}"), _codec.Encode("{}"));
        Assert.Equal(longest, _codec.Decode(_codec.Encode(longest)));
        Assert.Throws<InvalidOperationException>(() => _codec.Encode(longest + "a"));
        Assert.Null(_codec.Decode(Pack(Encoding.UTF8.GetBytes(longest + "a")))); // A small file that would unfold without end.
        Assert.Null(_codec.Decode(new byte[LevelDeliveryCodec.MaxEncodedBytes + 1]));
        Assert.Null(_codec.Decode(Pack([0xC0, 0x80])));
        Assert.Equal("", _codec.Decode(Pack([0xEF, 0xBB, 0xBF])));
    }

    [Fact]
    public void DamagedFilesAndThoseOfOthersGiveNothing()
    {
        var file = _codec.Encode("""{"levelId":12}""");
        Assert.Null(new LevelDeliveryCodec(_key, [.. _key.Reverse()]).Decode(file));
        Assert.Null(_codec.Decode(file[..^1]));
        for (int i = 0; i < file.Length * 8; i++)
        {
            var damaged = file.ToArray();
            damaged[i / 8] ^= (byte)(1 << i % 8);
            _codec.Decode(damaged);
        }
    }

    static byte[] Pack(byte[] text)
    {
        using var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.Fastest, true))
            gzip.Write(text);
        using var aes = Aes.Create();
        aes.Key = _key;
        return [.. "QXJ1"u8, .. new byte[16], .. aes.EncryptCbc(packed.ToArray(), new byte[16])];
    }
}
