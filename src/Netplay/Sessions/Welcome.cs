namespace PawBrawl.Netplay.Sessions;

/// <summary>A session's whole state on its way to a joining player. Only what was lost is sent again.</summary>
sealed class Welcome(byte[] data, int tick)
{
    /// <summary>Longer than the round trip of any playable line.</summary>
    const int c_ResendAfterTicks = 15;

    readonly byte[] m_Datagram = new byte[Packets.c_MostBytes];
    int m_SentAt = int.MinValue / 2;

    /// <summary>The server's tick when it first went out; 0 before.</summary>
    public int FirstSentAt { get; private set; }

    public int Tick => tick;

    /// <summary>One bit for each part that the player has reported.</summary>
    public ulong Arrived { get; set; }

    /// <returns>Bytes sent.</returns>
    public int SendMissing(int now, int seat, SendDatagram send)
    {
        if (now - m_SentAt < c_ResendAfterTicks) return 0;
        m_SentAt = now;
        if (FirstSentAt == 0) FirstSentAt = now;
        if (data.Length <= Packets.c_MostBytes)
        {
            send(seat, data);
            return data.Length;
        }
        int bytes = 0;
        for (int part = 0; part < Packets.PartCount(data.Length); part++)
        {
            if ((Arrived >> part & 1) != 0) continue;
            int length = Packets.WritePart(data, tick, part, m_Datagram);
            send(seat, m_Datagram.AsSpan(0, length));
            bytes += length;
        }
        return bytes;
    }
}

/// <summary>Hands a datagram to the line that leads to a seat. The bytes are valid during the call only.</summary>
public delegate void SendDatagram(int seat, ReadOnlySpan<byte> datagram);
