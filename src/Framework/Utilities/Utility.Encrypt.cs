using System.Numerics;
using System.Runtime.InteropServices;

namespace TQ;

/// <summary>Small helpers by theme. Apart from where it is said, failures are logged and answered with an empty result.</summary>
public static partial class Utility
{
    public static class Encrypt
    {
        public static byte[] ConcatenateBytes(byte[] a, byte[] b) => [.. a, .. b];

        /// <summary>Changes the array in place, and returns it.</summary>
        public static byte[] XOR(byte[] data, byte key)
        {
            XOR(data.AsSpan(), key);
            return data;
        }

        internal static void XOR(Span<byte> data, byte key)
        {
            var blocks = MemoryMarshal.Cast<byte, Vector<byte>>(data);
            foreach (ref var block in blocks)
                block ^= new Vector<byte>(key);
            foreach (ref byte rest in data[(blocks.Length * Vector<byte>.Count)..])
                rest ^= key;
        }
    }
}
