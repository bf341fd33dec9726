using PawBrawl.Netplay.Replication;
using PawBrawl.Netplay.Wire;

namespace PawBrawl.Netplay.Sessions;

/// <summary>
/// Shared sessions: objects whose state a player decides. The player sends their words up until it sees them come back
/// from the server, which passes them on to everybody.
/// </summary>
sealed class HeldStates(NetworkWorld world)
{
    /// <summary>
    /// Objects and words of one player; as much again may be his that others have left behind. What players invent must stay
    /// cheap for the server, and small enough to reach whoever joins.
    /// </summary>
    const int c_MostMade = 16, c_MostWords = 512;

    /// <summary>Kinds of objects in a session, which stay in it for good; and those that one player brings, however often he comes back.</summary>
    const int c_MostLayouts = 24;
    public const int c_MostOwnLayouts = 4;

    /// <summary>In one packet, with those that are despawned meanwhile.</summary>
    const int c_MostHeld = 4 * c_MostMade, c_MostHeldWords = 4 * c_MostWords;

    readonly List<NetworkObject> m_Sending = [];
    readonly Dictionary<string, int> m_LayoutsOf = [];
    int[] m_Words = new int[256];

    // Player's end

    /// <summary>Completes the spawns of this tick and writes every held object that the server has not shown as it is.</summary>
    public void Write(BitWriter to, StateCodec codec)
    {
        m_Sending.Clear();
        foreach (var o in world.Objects)
            if (o is { HasStateAuthority: true, Slot: >= 0, IsLeaving: false, History: not null } && !o.History.Newest.SequenceEqual(o.Words))
                m_Sending.Add(o);
        int count = Math.Min(m_Sending.Count, c_MostHeld);
        to.Golomb((uint)count, 0);
        codec.BeginPacket();
        foreach (var o in m_Sending[..count])
        {
            to.Golomb((uint)o.Id, 6);
            to.Golomb((uint)o.Layout.Number, 2);
            codec.Write(to, o.Layout, o.Words, new Baseline(o.HeldBase));
        }
    }

    public static void FinishSpawn(NetworkEvent e)
    {
        var o = e.Unfinished!;
        e.Unfinished = null;
        o.HeldBase = o.Words.AsSpan().ToArray();
        o.Layout.Write(e.Body);
        e.Body.Golomb((uint)o.Id, 6);
        e.Body.Golomb((uint)o.Place, 0);
        e.Body.Player(o.InputAuthority);
        Placement.Write(e.Body, o.Placement);
        SpawnRecord.WriteWords(e.Body, o.Layout, o.HeldBase);
    }

    /// <summary>Change callbacks of what this player decides itself; call once a tick.</summary>
    public void TellChanges()
    {
        for (int i = 0; i < world.Objects.Count; i++)
        {
            var o = world.Objects[i];
            if (!o.HasStateAuthority || !o.Touched && o.Told != null) continue;
            o.Touched = false;
            var was = o.Told ?? new int[o.Words.Length];
            o.Told = o.Words.AsSpan().ToArray();
            if (!was.AsSpan().SequenceEqual(o.Told)) world.TellChanges(o, was, o.Told);
        }
    }

    // Server's end

    public bool Read(ref BitReader from, Peer peer, bool isNew)
    {
        int count = from.Golomb(0, c_MostHeld), all = 0;
        peer.Codec.BeginPacket();
        for (int i = 0; i < count; i++)
        {
            int id = (int)from.Golomb(6), number = from.Golomb(2, world.Layouts.Count - 1);
            if (from.Failed) return false;
            var layout = world.Layouts[number];
            if ((all += layout.WordCount) > c_MostHeldWords) return false;
            var o = world.Find(id);
            if (o != null && (o.StateAuthority != peer.Player || o.Layout != layout)) return false;
            if (m_Words.Length < layout.WordCount) m_Words = new int[layout.WordCount];
            var words = m_Words.AsSpan(0, layout.WordCount);
            // A despawned object is read over; its values do not matter, so any will do as their base.
            if (!peer.Codec.Read(ref from, layout, words, new Baseline(o?.HeldBase is { } held ? held : words))) return false;
            if (o == null || !isNew) continue;
            words.CopyTo(o.Words);
            o.Touched = true;
        }
        return !from.Failed;
    }

    /// <summary>Whoever sends is who he is: he makes things for himself or for nobody.</summary>
    /// <param name="isFirst">Of those who are there he has the lowest number, so what stands in scenes is his to announce.</param>
    public bool Spawn(Peer from, bool isFirst, ref BitReader body)
    {
        var player = from.Player;
        if (ObjectLayout.Read(ref body) is not { } layout) return false;
        int id = (int)body.Golomb(6), place = body.Golomb(0, 4096);
        var input = body.Player();
        var placement = Placement.Read(ref body);
        var words = new int[layout.WordCount];
        if (!SpawnRecord.ReadWords(ref body, layout, words)) return false;
        if (!NetworkWorld.IsIdOf(player, id) || world.Find(id) != null || !input.IsNone && input != player || place > 0 && !isFirst) return false;
        if (!HasRoom(world.Objects.Where(o => NetworkWorld.IsIdOf(player, o.Id)), layout) || world.Objects.Count >= NetworkWorld.c_MostObjects) return false;
        if (!world.Knows(layout))
        {
            string who = from.UserId ?? $"{player}";
            int own = m_LayoutsOf.GetValueOrDefault(who);
            if (world.KnowsAll && player.PlayerId > 0 || own >= c_MostOwnLayouts || world.Layouts.Count >= c_MostLayouts) return false;
            m_LayoutsOf[who] = own + 1;
        }

        var o = new NetworkObject(world, id, world.AddLayout(layout), place, input)
        {
            StateAuthority = player,
            BornAt = world.NextTick,
            HeldBase = words,
            Placement = placement,
        };
        words.CopyTo(o.Words);
        world.Seat(o, world.FreeSlot());
        world.Add(o);
        world.Emit(EEvent.Spawn, o.BornAt).Unfinished = o;
        return true;
    }

    public bool Despawn(PlayerRef player, ref BitReader body)
    {
        if (world.Find((int)body.Golomb(6)) is not { } o) return true;
        if (o.StateAuthority != player) return false;
        world.Take(o);
        return true;
    }

    /// <summary>What a leaving player controlled goes too; the rest is handed to the first player.</summary>
    public void Leave(PlayerRef player, PlayerRef next)
    {
        foreach (var o in world.Objects.Where(o => o.StateAuthority == player).ToArray())
        {
            if (o.InputAuthority == player || next.IsNone || !HasRoom(world.Objects.Where(other => other.StateAuthority == next && !NetworkWorld.IsIdOf(next, other.Id)), o.Layout))
            {
                world.Take(o);
                continue;
            }
            o.StateAuthority = next;
            o.HeldBase = o.Words.AsSpan().ToArray();
            var body = world.Emit(EEvent.Handover, world.NextTick).Body;
            body.Golomb((uint)o.Id, 6);
            body.Player(next);
            SpawnRecord.WriteWords(body, o.Layout, o.HeldBase);
        }
    }

    static bool HasRoom(IEnumerable<NetworkObject> among, ObjectLayout layout)
    {
        int count = 1, words = layout.WordCount;
        foreach (var o in among) (count, words) = (count + 1, words + o.Layout.WordCount);
        return count <= c_MostMade && words <= c_MostWords;
    }
}
