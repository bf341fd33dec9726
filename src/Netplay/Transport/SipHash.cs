using System.Buffers.Binary;
using System.Numerics;

namespace PawBrawl.Netplay.Transport;

/// <summary>
/// SipHash-2-4: nobody without the key can tell what it makes of a text. The system's own keyed hashes wait for each other on all threads, so that floods at
/// one port slowed the lines of all others.
/// </summary>
static class SipHash
{
    /// <param name="key">Of which 16 bytes count.</param>
    public static ulong Of(ReadOnlySpan<byte> key, ReadOnlySpan<byte> text)
    {
        ulong k0 = BinaryPrimitives.ReadUInt64LittleEndian(key), k1 = BinaryPrimitives.ReadUInt64LittleEndian(key[sizeof(ulong)..]);
        ulong a = k0 ^ 0x736f6d6570736575, b = k1 ^ 0x646f72616e646f6d, c = k0 ^ 0x6c7967656e657261, d = k1 ^ 0x7465646279746573;
        ulong last = (ulong)text.Length << 56;
        for (; text.Length >= sizeof(ulong); text = text[sizeof(ulong)..]) Take(BinaryPrimitives.ReadUInt64LittleEndian(text));
        for (int i = 0; i < text.Length; i++) last |= (ulong)text[i] << (8 * i);
        Take(last);
        c ^= 0xff;
        Mix(4);
        return a ^ b ^ c ^ d;

        void Take(ulong word)
        {
            d ^= word;
            Mix(2);
            a ^= word;
        }

        void Mix(int rounds)
        {
            for (int i = 0; i < rounds; i++)
            {
                a += b;
                c += d;
                (b, d) = (BitOperations.RotateLeft(b, 13) ^ a, BitOperations.RotateLeft(d, 16) ^ c);
                a = BitOperations.RotateLeft(a, 32);
                c += b;
                a += d;
                (b, d) = (BitOperations.RotateLeft(b, 17) ^ c, BitOperations.RotateLeft(d, 21) ^ a);
                c = BitOperations.RotateLeft(c, 32);
            }
        }
    }
}
