namespace TQ;

/// <summary>Makes a packed file unreadable as such, and back: the first quarter of the bytes takes one key, the rest another.</summary>
static class HeadTailScramble
{
    /// <summary>Changes the array in place, and returns it. Done twice it restores the bytes.</summary>
    public static byte[] XORBytes(byte[] bytes, byte head, byte tail)
    {
        int middle = bytes.Length / 4;
        Utility.Encrypt.XOR(bytes.AsSpan(0, middle), head);
        Utility.Encrypt.XOR(bytes.AsSpan(middle), tail);
        return bytes;
    }
}
