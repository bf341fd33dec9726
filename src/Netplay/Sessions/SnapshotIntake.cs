/*
 * Brings the world to the tick of a welcome or snapshot in two stages. ReadEvents and ReadObjects
 * stage the packet in lists: events as happenings, the coming slot table in m_Slots, decoded words
 * in m_Words. Only when both have succeeded does Apply seat the objects, fill their histories, add
 * the snapshot, run the happenings and tell the changes, in that order. The lists are refilled
 * with each packet; the kept base and the number of the last event seen last from one packet to
 * the next.
 */
using System.Runtime.InteropServices;
using PawBrawl.Netplay.Replication;
using PawBrawl.Netplay.Wire;

namespace PawBrawl.Netplay.Sessions;

/// <summary>
/// Turns the server's packets into the world of a tick. A packet is first read to its end and only then applied, so a
/// damaged one changes nothing.
/// </summary>
sealed class SnapshotIntake(NetworkWorld world)
{
    /// <summary>A base this old is copied aside, before the history comes round to it.</summary>
    const int c_KeepAfter = WordHistory.Ticks - 16;

    const int c_MostUserId = 600;

    /// <summary>
    /// Body and Bits mark what is left of the event inside the packet, to be read when it is run;
    /// the packet's reader must therefore be at hand until then.
    /// </summary>
    readonly record struct Happening(EEvent Kind, int Tick, NetworkObject? Object, PlayerRef Player, int Body, int Bits);

    /// <summary>
    /// Start is an offset into m_Words, not a span, because that array may be replaced while it
    /// grows.
    /// </summary>
    readonly record struct Decoded(NetworkObject Object, int Start);

    /// <summary>
    /// Was is filled only where the history cannot give the old words any more; otherwise they are
    /// looked up at the tick before.
    /// </summary>
    readonly record struct Change(NetworkObject Object, bool IsNew, int[]? Was);

    readonly List<Happening> m_Happenings = [];
    readonly List<Decoded> m_Decoded = [];
    readonly List<Change> m_Changes = [];
    readonly List<PlayerRef> m_Players = [];
    /// <summary>
    /// The slot table as it will be after the packet's events; the world's own follows in Apply.
    /// </summary>
    readonly NetworkObject?[] m_Slots = new NetworkObject?[NetworkWorld.c_MostObjects];
    readonly StateCodec m_Codec = new();
    /// <summary>
    /// Words of the objects at m_KeptTick, for one base at a time: keeping another drops these.
    /// </summary>
    Dictionary<NetworkObject, int[]> m_Kept = [];
    int m_KeptTick = int.MinValue;
    int[] m_Words = new int[4096];
    /// <summary>
    /// Moves only in Apply, so the events of a refused packet count as new when they come again.
    /// </summary>
    int m_EventsSeen;

    public event Action<PlayerRef>? PlayerJoined;
    public event Action<PlayerRef>? PlayerLeft;

    /// <summary>Of those who are in a shared session, as their tickets have proved to its server.</summary>
    public Dictionary<PlayerRef, string> UserIds { get; } = [];

    public bool TakeWelcome(ref BitReader from, int tick)
    {
        if (!ReadEvents(ref from, tick, out int seen)) return false;
        // A welcome carries no object words besides those of its spawns; leftovers of an earlier
        // packet would otherwise be applied.
        m_Decoded.Clear();
        Apply(ref from, tick, tick, seen);
        return true;
    }

    public bool TakeSnapshot(ref BitReader from, int tick, int baseTick, int olderTick)
    {
        // The base is secured before anything else, since the new snapshot may push it out of the
        // history. An older tick of 0 means that there is none.
        if (!KeepBase(tick, baseTick) || olderTick != 0 && !world.HasSnapshot(olderTick)) return false;
        // Events go first: the objects are named by slots that a spawn in the same packet may just
        // have filled.
        if (!ReadEvents(ref from, tick, out int seen) || !ReadObjects(ref from, tick, baseTick, olderTick)) return false;
        Apply(ref from, tick, baseTick, seen);
        return true;
    }

    /// <summary>Makes sure that the base can be looked up, now and as long as the server goes on using it.</summary>
    bool KeepBase(int tick, int baseTick)
    {
        if (baseTick == m_KeptTick) return true;
        if (!world.HasSnapshot(baseTick)) return false;
        // A younger base is still found in the history itself.
        if (tick - baseTick < c_KeepAfter) return true;
        m_Kept = [];
        m_KeptTick = baseTick;
        // Objects born after the base need no copy, as BaseWords gives their spawn words.
        foreach (var o in world.Objects)
            if (o.History != null && o.BornAt <= baseTick) m_Kept[o] = o.History.At(baseTick).ToArray();
        return true;
    }

    ReadOnlySpan<int> BaseWords(NetworkObject o, int baseTick)
    {
        // An object born at 50 has no words at base 48, so it is measured against those it was
        // spawned with.
        if (o.BornAt > baseTick || o.History == null) return o.FirstWords;
        return baseTick == m_KeptTick && m_Kept.TryGetValue(o, out var kept) ? kept : o.History.At(baseTick);
    }

    bool ReadEvents(ref BitReader from, int tick, out int seen)
    {
        m_Happenings.Clear();
        seen = m_EventsSeen;
        world.Slots.CopyTo(m_Slots);
        // Past the world's slots the array may still hold objects staged by an earlier packet.
        Array.Clear(m_Slots, world.SlotCount, m_Slots.Length - world.SlotCount);
        int count = from.Golomb(0, 1 << 16);
        if (count == 0) return !from.Failed;
        int number = Packets.Near(seen, from.Get(16));
        // With 7 seen, a packet may begin at 8 or lower. One that begins at 9 leaves a gap, and
        // events must not be skipped, so it is refused whole.
        if (number > seen + 1) return false;
        for (int i = 0; i < count; i++, number++)
        {
            var body = NetworkEvent.Read(ref from, tick, out var kind, out int eventTick);
            if (from.Failed) return false;
            // Applied already, but its bits had to be read to reach the next one.
            if (number <= seen) continue;
            seen = number;
            if (!ReadEvent(ref body, kind, eventTick)) return false;
        }
        return true;
    }

    bool ReadEvent(ref BitReader body, EEvent kind, int tick)
    {
        // The whole body, taken before anything is read from it; a call is run from just this.
        int start = body.Position, bits = body.BitsLeft;
        NetworkObject? o = null;
        var player = PlayerRef.None;
        switch (kind)
        {
            case EEvent.Layout:
                if (ObjectLayout.Read(ref body) is not { } layout) return false;
                // Added at once and not staged, because a spawn later in the same packet looks its
                // layout up in the world.
                world.AddLayout(layout); // harmless by itself, also twice
                return true;
            case EEvent.Spawn:
                // The slot must be free in the staged table, so a despawn earlier in this packet
                // can make room for it.
                if (SpawnRecord.Read(ref body, world.Layouts) is not { } spawn || m_Slots[spawn.Slot] != null) return false;
                // An object that the world knows but has not seated is taken up again instead of
                // made twice; one with a seat is refused below.
                o = world.Find(spawn.Id) ?? new NetworkObject(world, spawn.Id, spawn.Layout, spawn.Place, spawn.Input) { StateAuthority = spawn.State, Placement = spawn.Placement };
                if (o.Slot >= 0) return false;
                o.FirstWords = spawn.Words;
                o.BornAt = tick;
                m_Slots[spawn.Slot] = o;
                break;
            case EEvent.Despawn:
                o = FindStaged((int)body.Golomb(6));
                // An unknown id leaves the object null, which is passed over when the happening is
                // run.
                if (o != null && Array.IndexOf(m_Slots, o) is >= 0 and var slot) m_Slots[slot] = null;
                break;
            case EEvent.Joined:
                player = body.Player();
                (start, bits) = (body.Position, body.BitsLeft);
                break;
            case EEvent.Left:
                player = body.Player();
                break;
            case EEvent.PlayerObject:
                player = body.Player();
                o = FindStaged((int)body.Golomb(6));
                break;
            case EEvent.Handover:
                o = FindStaged((int)body.Golomb(6));
                player = body.Player();
                start = body.Position;
                bits = body.BitsLeft;
                break;
        }
        if (body.Failed) return false;
        m_Happenings.Add(new Happening(kind, tick, o, player, start, bits));
        return true;
    }

    NetworkObject? FindStaged(int id)
    {
        // Objects spawned by this packet are not in the world yet, so they are looked for here
        // first.
        foreach (var h in m_Happenings)
            if (h.Kind == EEvent.Spawn && h.Object!.Id == id) return h.Object;
        return world.Find(id);
    }

    bool ReadObjects(ref BitReader from, int tick, int baseTick, int olderTick)
    {
        m_Decoded.Clear();
        m_Codec.BeginPacket();
        int count = from.Golomb(4, NetworkWorld.c_MostObjects), slot = -1, end = 0;
        // How far to go on from the two old states: tick 110 with bases 106 and 104 gives 4 / 2 =
        // 2 steps. The server reckons the same way.
        double steps = olderTick == 0 ? 0 : (double)(tick - baseTick) / (baseTick - olderTick);
        for (int i = 0; i < count; i++)
        {
            // Slots are sent as gaps and so only rise: gaps 2 and 0 give slots 2 and 3. The limit
            // keeps the result at c_MostObjects - 1 or below.
            slot += 1 + from.Golomb(0, NetworkWorld.c_MostObjects - slot - 2);
            if (from.Failed || m_Slots[slot] is not { } o) return false;
            int start = end;
            end += o.Layout.WordCount;
            if (end > m_Words.Length) Array.Resize(ref m_Words, end * 2);
            // The server chooses between one and two old states by the birth tick as well; a
            // different choice here would misread the bits.
            var old = olderTick > 0 && o.BornAt <= olderTick && o.History != null
                ? new Baseline(BaseWords(o, baseTick), o.History.At(olderTick), steps)
                : new Baseline(BaseWords(o, baseTick));
            if (!m_Codec.Read(ref from, o.Layout, m_Words.AsSpan(start, o.Layout.WordCount), old)) return false;
            m_Decoded.Add(new Decoded(o, start));
        }
        return !from.Failed;
    }

    void Apply(ref BitReader packet, int tick, int baseTick, int seen)
    {
        // Read before the new snapshot is added; old values are looked up at this tick.
        int before = world.Tick, next = 0;
        m_EventsSeen = seen;
        m_Changes.Clear();
        foreach (var h in m_Happenings)
            if (h.Kind == EEvent.Spawn && world.Find(h.Object!.Id) == null)
            {
                world.Add(h.Object);
                // An object that also despawns in this packet gets no slot and no other words, yet
                // its spawn is still run.
                h.Object.FirstWords.CopyTo(h.Object.Words, 0);
            }
        // Decoded objects lie in rising slot order, so one index walks along with the slots. An
        // object the packet leaves out equals its base: if it changed here at 103 and the base is
        // 100, it goes back to its words of 100.
        for (int slot = 0; slot < m_Slots.Length; slot++)
        {
            if (m_Slots[slot] is not { } o) continue;
            if (o.Slot != slot) world.Seat(o, slot);
            if (next < m_Decoded.Count && m_Decoded[next].Object == o) SetWords(o, before, tick, m_Words.AsSpan(m_Decoded[next++].Start, o.Words.Length));
            else if (o.History == null || o.History.LastChange > baseTick) SetWords(o, before, tick, BaseWords(o, baseTick));
        }
        world.AddSnapshot(tick);
        // Spawns and despawns are run before the changes are told, so that IsSpawned is asked of
        // the final state.
        RunHappenings(ref packet);
        foreach (var change in CollectionsMarshal.AsSpan(m_Changes))
            if (change.Object is { IsSpawned: true, HasStateAuthority: false } o)
                world.TellChanges(o, change.IsNew ? new int[o.Words.Length] : change.Was ?? o.History!.At(before), o.History!.At(tick));
    }

    void SetWords(NetworkObject o, int before, int tick, ReadOnlySpan<int> words)
    {
        bool isNew = o.History == null;
        // Equal words are not recorded, which leaves LastChange as it was.
        if (!isNew && o.History!.Newest.SequenceEqual(words)) return;
        // After a long gap in the snapshots the history no longer reaches back to the last one.
        int[]? was = isNew || tick - before < WordHistory.Ticks ? null : o.History!.Newest.ToArray();
        if (isNew) o.History = new WordHistory(tick, words);
        else o.History!.Record(before, tick, words);
        // Whoever has authority over the object keeps his own words; only the history takes the
        // server's.
        if (!o.HasStateAuthority) words.CopyTo(o.Words);
        m_Changes.Add(new Change(o, isNew, was));
    }

    /// <summary>Hooks and calls in the order in which things came about on the server, the new values in place.</summary>
    void RunHappenings(ref BitReader packet)
    {
        foreach (var h in CollectionsMarshal.AsSpan(m_Happenings))
            switch (h.Kind)
            {
                case EEvent.Spawn:
                    // One taken up from the world may have appeared before.
                    if (!h.Object!.IsSpawned) world.Appear(h.Object);
                    break;
                case EEvent.Despawn:
                    if (h.Object != null) world.Remove(h.Object);
                    break;
                case EEvent.Call:
                    var body = packet.At(h.Body, h.Bits);
                    world.Calls.Take(PlayerRef.None, ref body, h.Tick);
                    break;
                case EEvent.Joined:
                    // A player already known is not announced twice.
                    if (m_Players.Contains(h.Player)) break;
                    m_Players.Add(h.Player);
                    // Stored before the event is raised, so a handler can look it up; on leaving
                    // it is removed only after the handler has run.
                    if (packet.At(h.Body, h.Bits).Text(c_MostUserId) is { Length: > 0 } userId) UserIds[h.Player] = userId;
                    PlayerJoined?.Invoke(h.Player);
                    break;
                case EEvent.Left:
                    if (m_Players.Remove(h.Player)) PlayerLeft?.Invoke(h.Player);
                    UserIds.Remove(h.Player);
                    break;
                case EEvent.PlayerObject:
                    world.SetPlayerObject(h.Player, h.Object);
                    break;
                case EEvent.Handover:
                    if (h.Object != null) TakeOver(h.Object, h.Player, packet.At(h.Body, h.Bits));
                    break;
            }
    }

    /// <summary>
    /// Runs after SetWords, so an object handed over in this packet has first received the server's
    /// words for the tick.
    /// </summary>
    static void TakeOver(NetworkObject o, PlayerRef player, BitReader words)
    {
        o.StateAuthority = player;
        o.HeldBase = new int[o.Words.Length];
        SpawnRecord.ReadWords(ref words, o.Layout, o.HeldBase);
        // A copy, so that later writes to Words do not change it.
        o.Told = o.Words.AsSpan().ToArray();
    }
}
