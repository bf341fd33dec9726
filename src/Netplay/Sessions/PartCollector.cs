using System.Buffers.Binary;

namespace PawBrawl.Netplay.Sessions;

/// <summary>Puts a long packet together again. A newer one replaces it, finished or not.</summary>
sealed class PartCollector
{
    byte[]?[] m_Parts = [];

    /// <summary>Low 16 bits of the tick whose parts are coming in; -1 for none.</summary>
    public int Tick { get; private set; } = -1;

    /// <summary>One bit for each part that is here.</summary>
    public ulong Here { get; private set; }

    /// <returns>The whole packet once its last part has come.</returns>
    public byte[]? Add(ReadOnlySpan<byte> datagram)
    {
        if (datagram.Length <= Packets.c_PartHead) return null;
        int tick = BinaryPrimitives.ReadUInt16LittleEndian(datagram[1..]), part = datagram[3], of = datagram[4];
        if (of is 0 or > Packets.c_MostParts || part >= of) return null;
        if (Tick < 0 || (short)(tick - Tick) > 0)
        {
            Tick = tick;
            m_Parts = new byte[of][];
            Here = 0;
        }
        if (tick != Tick || m_Parts.Length != of || m_Parts[part] != null) return null;
        m_Parts[part] = datagram[Packets.c_PartHead..].ToArray();
        Here |= 1ul << part;
        return Array.IndexOf(m_Parts, null) < 0 ? [.. m_Parts.SelectMany(p => p!)] : null;
    }
}
