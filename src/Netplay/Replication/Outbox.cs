using PawBrawl.Netplay.Wire;

namespace PawBrawl.Netplay.Replication;

/// <summary>Events to one peer. Each is in every packet until a packet that held it is acknowledged.</summary>
sealed class Outbox(EventPool pool)
{
    readonly Queue<NetworkEvent> m_Waiting = [];
    readonly int[] m_UpTo = new int[WordHistory.Ticks];

    /// <summary>Number of the first waiting event; they count from 1.</summary>
    public int First { get; private set; } = 1;

    public int Count => m_Waiting.Count;

    public void Add(NetworkEvent e)
    {
        e.Holders++;
        m_Waiting.Enqueue(e);
    }

    /// <param name="packet">Any number that tells apart the last 64 packets.</param>
    public void Write(BitWriter to, int packet, int tick, int most, int mostBits = int.MaxValue)
    {
        int count = 0, bits = 0;
        foreach (var e in m_Waiting)
        {
            if (count == most || (bits += e.Body.BitCount + 32) > mostBits) break;
            count++;
        }
        m_UpTo[packet & WordHistory.Ticks - 1] = First + count - 1;
        to.Golomb((uint)count, 0);
        if (count == 0) return;
        to.Put((uint)First & 0xFFFF, 16);
        foreach (var e in m_Waiting)
        {
            if (count-- == 0) break;
            e.Write(to, tick);
        }
    }

    public void PacketArrived(int packet) => DropUpTo(m_UpTo[packet & WordHistory.Ticks - 1]);

    public void DropUpTo(int number)
    {
        for (; First <= number && m_Waiting.Count > 0; First++) pool.Release(m_Waiting.Dequeue());
    }

    public void Clear() => DropUpTo(int.MaxValue);
}
