/*
 * Reads what one player sends into his Peer and the world. Take picks the kind of packet,
 * TakeInput unpacks acknowledgement, inputs and events, and TakeEvents passes new events on in
 * order of their numbers. A false result travels up to Receive, which counts the datagram as
 * malformed and gives the player a strike.
 */
using PawBrawl.Netplay.Replication;
using PawBrawl.Netplay.Wire;

namespace PawBrawl.Netplay.Sessions;

/// <summary>What players send.</summary>
public sealed partial class ServerSession
{
    /// <summary>
    /// Inputs farther ahead than this do not wait for their tick. Honest ones are when the server has just stood still: until the
    /// player's time has come right, which takes as long again, what he does counts at once.
    /// </summary>
    const int c_FarthestAhead = 40;

    const int c_MostEventsUp = 64;

    bool Take(Peer peer, ReadOnlySpan<byte> datagram)
    {
        var from = new BitReader(datagram);
        switch ((EPacket)from.Get(3))
        {
            case EPacket.Progress:
                int joining = (int)from.Get(16);
                ulong arrived = from.Get(32) | (ulong)from.Get(32) << 32;
                if (from.Failed) return false;
                // The low 16 bits of the tick tell which welcome is meant; a report on another one
                // is passed over without a strike. Bits are only added, so reports may come late
                // or twice.
                if (peer.Welcome is { } welcome && (welcome.Tick & 0xFFFF) == joining) welcome.Arrived |= arrived;
                return true;
            case EPacket.Input:
                return TakeInput(peer, ref from);
            default:
                return false;
        }
    }

    bool TakeInput(Peer peer, ref BitReader from)
    {
        int acknowledged = Packets.Near(world.Tick, from.Get(16));
        int newest = Packets.Near(world.Tick, from.Get(16));
        int count = (int)from.Get(3);
        // Three bits count to 7 at most, so eight places are enough.
        Span<uint> inputs = stackalloc uint[8];
        for (int i = 0; i < count; i++) inputs[i] = i > 0 && from.Flag() ? inputs[i - 1] : from.Get(32);
        if (from.Failed) return false;
        // At world tick 1000 a newest of 1040 still waits for its tick, while 1041 counts at once.
        if (newest > world.Tick + c_FarthestAhead)
        {
            if (!world.IsShared && !TakeEvents(peer, ref from, world.Tick)) return false;
            peer.Acknowledge(acknowledged, TickPhase);
            if (count > 0) peer.TakeInputAtOnce(inputs[0]);
            return true;
        }
        // The states lie before the events in the datagram, so they are read first, even from one
        // that came late.
        if (world.IsShared && !m_HeldStates.Read(ref from, peer, isNew: newest > peer.NewestInput)) return false;
        if (!TakeEvents(peer, ref from, newest)) return false;
        peer.Acknowledge(acknowledged, TickPhase);
        if (count > 0) peer.TakeInputs(newest, inputs[..count], TickPhase);
        return true;
    }

    bool TakeEvents(Peer peer, ref BitReader from, int tick)
    {
        int count = from.Golomb(0, c_MostEventsUp);
        int number = count > 0 ? Packets.Near(peer.EventsSeen, from.Get(16)) : 0;
        for (int i = 0; i < count; i++, number++)
        {
            var body = NetworkEvent.Read(ref from, tick, out var kind, out int eventTick);
            if (from.Failed) return false;
            if (number <= peer.EventsSeen) continue; // came already
            // With 7 seen and one call left, a datagram of 6 to 9 skips 6 and 7, takes 8 and
            // leaves 9 unacknowledged.
            if (number != peer.EventsSeen + 1 || peer.CallsLeft <= 0) return true;
            peer.CallsLeft--;
            // Set before the event is tried: a refused one costs a strike but does not come up
            // again.
            peer.EventsSeen = number;
            if (!TakeEvent(peer, kind, ref body, eventTick)) peer.Strikes++;
        }
        return true;
    }

    bool TakeEvent(Peer peer, EEvent kind, ref BitReader body, int tick) => kind switch
    {
        EEvent.Call => world.Calls.Take(peer.Player, ref body, tick),
        EEvent.Spawn when world.IsShared => m_HeldStates.Spawn(peer, peer.Player == FirstPlayer(), ref body),
        EEvent.Despawn when world.IsShared => m_HeldStates.Despawn(peer.Player, ref body),
        _ => false,
    };
}
