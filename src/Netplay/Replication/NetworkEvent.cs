using PawBrawl.Netplay.Wire;

namespace PawBrawl.Netplay.Replication;

/// <summary>An event on its way out, written once for all who get it.</summary>
sealed class NetworkEvent
{
    const int c_MostBits = 32 * 1024 * 8;

    public EEvent Kind { get; set; }
    public int Tick { get; set; }

    /// <summary>One bit a seat.</summary>
    public uint Audience { get; set; }

    public BitWriter Body { get; } = new();

    /// <summary>The spawned object, until its first words are written to the body at the end of the tick.</summary>
    public NetworkObject? Unfinished { get; set; }

    /// <summary>Outboxes that still hold it; at 0 it is used again.</summary>
    public int Holders { get; set; }

    public void Write(BitWriter to, int tick)
    {
        to.Put((uint)Kind, 3);
        to.Golomb((uint)(tick - Tick), 2);
        to.Golomb((uint)Body.BitCount, 6);
        to.Append(Body);
    }

    /// <summary>The head of an event and a reader of its body alone. Whatever the body holds, the next event can be read.</summary>
    public static BitReader Read(ref BitReader from, int tick, out EEvent kind, out int eventTick)
    {
        kind = (EEvent)from.Get(3);
        eventTick = tick - from.Golomb(2, 1 << 20);
        return from.Take(from.Golomb(6, c_MostBits));
    }
}
