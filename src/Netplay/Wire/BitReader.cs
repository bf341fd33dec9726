using System.Buffers.Binary;
using System.Numerics;
using System.Text;

namespace PawBrawl.Netplay.Wire;

/// <summary>
/// Reads what <see cref="BitWriter"/> wrote. Never throws and never reads past its end: from there on every value is 0
/// and <see cref="Failed"/> is set.
/// </summary>
public ref struct BitReader(ReadOnlySpan<byte> bytes)
{
    readonly ReadOnlySpan<byte> m_Bytes = bytes;
    int m_End = bytes.Length * 8;
    int m_Bit;

    public bool Failed { get; private set; }

    public readonly int BitsLeft => m_End - m_Bit;

    /// <summary>Bits read so far.</summary>
    public readonly int Position => m_Bit;

    public void Fail()
    {
        Failed = true;
        m_Bit = m_End;
    }

    /// <param name="bits">0 to 32.</param>
    public uint Get(int bits)
    {
        if (bits > BitsLeft) { Fail(); return 0; }
        uint value = Peek(bits);
        m_Bit += bits;
        return value;
    }

    public bool Flag() => Get(1) != 0;

    public void Skip(int bits)
    {
        if (bits < 0 || bits > BitsLeft) Fail();
        else m_Bit += bits;
    }

    /// <summary>A reader of the next bits alone, which this one leaves behind.</summary>
    public BitReader Take(int bits)
    {
        var part = this;
        Skip(bits);
        part.m_End = m_Bit;
        part.Failed |= Failed;
        return part;
    }

    /// <summary>A reader of some bits of the same packet, wherever this one stands.</summary>
    public readonly BitReader At(int position, int bits) => this with { m_Bit = position, m_End = position + bits };

    /// <summary>What is left, as bytes of its own.</summary>
    public byte[] Rest()
    {
        var rest = new byte[(BitsLeft + 7) / 8];
        for (int i = 0; i < rest.Length; i++) rest[i] = (byte)Get(Math.Min(8, BitsLeft));
        return rest;
    }

    /// <summary>The next bits without taking them; whatever lies past the end.</summary>
    readonly uint Peek(int bits)
    {
        int at = m_Bit >> 3;
        ulong value = 0;
        if (at + 8 <= m_Bytes.Length) value = BinaryPrimitives.ReadUInt64LittleEndian(m_Bytes[at..]);
        else
            for (int i = 0; at + i < m_Bytes.Length; i++) value |= (ulong)m_Bytes[at + i] << (8 * i);
        value >>= m_Bit & 7;
        return bits == 32 ? (uint)value : (uint)value & ((1u << bits) - 1);
    }

    public uint Golomb(int order)
    {
        uint next = Peek(32);
        int zeros = BitOperations.TrailingZeroCount(next);
        int length = zeros + order;
        if (zeros + 1 + length <= 32)
        {
            if (zeros + 1 + length > BitsLeft) { Fail(); return 0; }
            m_Bit += zeros + 1 + length;
            return (next >> (zeros + 1) & (uint)((1ul << length) - 1)) + (1u << length) - (1u << order);
        }
        if (length > 32 || zeros >= BitsLeft) { Fail(); return 0; }
        Skip(zeros);
        if (!Flag()) { Fail(); return 0; }
        ulong low = Get(Math.Min(length, 16));
        if (length > 16) low |= (ulong)Get(length - 16) << 16;
        ulong value = low + (1ul << length) - (1ul << order);
        if (value > uint.MaxValue) Fail();
        return Failed ? 0 : (uint)value;
    }

    /// <summary>A count or index that the caller can use without further checks. Nothing is left to choose when the most is below 0.</summary>
    public int Golomb(int order, int most)
    {
        uint value = Golomb(order);
        if (value > most) Fail();
        return Failed ? 0 : (int)value;
    }

    public int Signed(int order) => UnZigZag(Golomb(order));

    static int UnZigZag(uint value) => (int)(value >> 1) ^ -(int)(value & 1);

    /// <param name="mostBytes">A longer text counts as damage.</param>
    public string Text(int mostBytes)
    {
        int length = Golomb(4, mostBytes);
        if (length * 8 > BitsLeft) Fail();
        if (Failed || length == 0) return "";
        var bytes = length <= 256 ? stackalloc byte[length] : new byte[length];
        for (int i = 0; i < length; i++) bytes[i] = (byte)Get(8);
        return Encoding.UTF8.GetString(bytes);
    }
}
