/*
 * Checks that scrambling and unscrambling undo each other, and which bytes take which key. The
 * tests work on one temporary file per instance, which Dispose removes.
 */
using TQ;

namespace Framework.Tests;

public class ScrambleTests : IDisposable
{
    readonly string _file = Path.GetTempFileName();

    [Theory]
    [InlineData(0, 0)]
    [InlineData(3, 0)]
    [InlineData(4, 1)]
    [InlineData(10, 2)]
    [InlineData(1003, 250)]
    public void TheFirstQuarterTakesTheHeadKey(int length, int head)
    {
        File.WriteAllBytes(_file, new byte[length]);
        byte[] scrambled = EncryptoHTXOR.Encrypt(_file, 1, 2)!;
        // Zero bytes show the keys themselves after XOR. The head is length / 4 rounded down: 3
        // bytes give 0, 10 give 2 and 1003 give 250.
        Assert.Equal([.. Enumerable.Repeat((byte)1, head), .. Enumerable.Repeat((byte)2, length - head)], scrambled);
    }

    [Fact]
    public void WhatIsScrambledForShippingIsReadBack()
    {
        byte[] plain = [.. Enumerable.Range(0, 999).Select(i => (byte)i)];
        // Scramble gets a copy, so plain remains the measure even if the array is changed in
        // place.
        byte[] packed = EncryptoHTXOR.Scramble([.. plain]);
        Assert.NotEqual(plain, packed);
        File.WriteAllBytes(_file, packed);
        Assert.Equal(plain, DecryptoHTXOR.DecryptStream(_file)!.ToArray());
        Assert.Equal(plain, DecryptoHTXOR.Unscramble(packed));
    }

    [Fact]
    public void AMissingFileGivesNothing()
    {
        File.Delete(_file);
        // A missing file gives null from both directions instead of an exception.
        Assert.Null(EncryptoHTXOR.Encrypt(_file));
        Assert.Null(DecryptoHTXOR.DecryptStream(_file));
    }

    /// <summary>
    /// File.Delete accepts a file that is already gone, as after the test above.
    /// </summary>
    public void Dispose() => File.Delete(_file);
}
