using System.Buffers.Binary;
using System.Numerics;
using System.Text;

namespace PawBrawl.Netplay.Wire;

/// <summary>Writes numbers of any bit length one after another, low bits first.</summary>
public sealed class BitWriter(int capacity = 64)
{
    byte[] m_Bytes = new byte[capacity + 8];
    ulong m_Pending;
    int m_PendingBits;
    int m_Position;

    public int BitCount => m_Position * 8 + m_PendingBits;

    public void Clear()
    {
        m_Pending = 0;
        m_PendingBits = 0;
        m_Position = 0;
    }

    /// <param name="value">Must fit.</param>
    /// <param name="bits">0 to 32.</param>
    public void Put(uint value, int bits)
    {
        m_Pending |= (ulong)value << m_PendingBits;
        m_PendingBits += bits;
        if (m_PendingBits < 32) return;
        if (m_Position + 16 > m_Bytes.Length) Array.Resize(ref m_Bytes, m_Bytes.Length * 2 + 16);
        BinaryPrimitives.WriteUInt32LittleEndian(m_Bytes.AsSpan(m_Position), (uint)m_Pending);
        m_Position += 4;
        m_Pending >>= 32;
        m_PendingBits -= 32;
    }

    public void Put(bool value) => Put(value ? 1u : 0u, 1);

    /// <summary>Exponential Golomb code: the smaller the value, the shorter; best for values around 2^order.</summary>
    public void Golomb(uint value, int order)
    {
        ulong shifted = (ulong)value + (1ul << order);
        int length = 63 - BitOperations.LeadingZeroCount(shifted);
        int zeros = length - order;
        ulong low = shifted - (1ul << length);
        if (zeros + 1 + length <= 32)
        {
            Put((uint)((low << 1 | 1) << zeros), zeros + 1 + length);
            return;
        }
        Put(0, zeros);
        Put(1, 1);
        Put((uint)(low & 0xFFFF), Math.Min(length, 16));
        if (length > 16) Put((uint)(low >> 16), length - 16);
    }

    public void Signed(int value, int order) => Golomb(ZigZag(value), order);

    /// <summary>Maps 0, -1, 1, -2, 2 to 0, 1, 2, 3, 4.</summary>
    public static uint ZigZag(int value) => (uint)((value << 1) ^ (value >> 31));

    public void Text(string? text)
    {
        var bytes = Encoding.UTF8.GetBytes(text ?? "");
        Golomb((uint)bytes.Length, 4);
        foreach (byte b in bytes) Put(b, 8);
    }

    public void Append(BitWriter other)
    {
        int words = other.m_Position / 4;
        for (int i = 0; i < words; i++) Put(BinaryPrimitives.ReadUInt32LittleEndian(other.m_Bytes.AsSpan(i * 4)), 32);
        Put((uint)other.m_Pending, other.m_PendingBits);
    }

    /// <summary>Everything written so far, the last byte filled up with zeros. Valid until the next write.</summary>
    public ReadOnlySpan<byte> Written()
    {
        BinaryPrimitives.WriteUInt64LittleEndian(m_Bytes.AsSpan(m_Position), m_Pending);
        return m_Bytes.AsSpan(0, m_Position + (m_PendingBits + 7) / 8);
    }
}
