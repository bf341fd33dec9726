using System.Numerics;

namespace PawBrawl.Match.Pilots;

/// <summary>Where a player's own program thought his avatar was, and where the host had it, tick by tick.</summary>
public sealed class PredictionData
{
    /// <summary>Up to here the player's program is right.</summary>
    const float c_AdjustementDistance = 0.5f;

    readonly History m_ServerTicks = new(), m_ClientTicks = new();

    /// <summary>The first word for a tick holds.</summary>
    public void AddServerTick(int tick, Vector3 position) => m_ServerTicks.Add(tick, position);
    public void AddClientTick(int tick, Vector3 position) => m_ClientTicks.Add(tick, position);

    /// <summary>Whether the avatar must be elsewhere: where the host had it, and on from there as the player has moved since.</summary>
    public bool CheckTickServerAdjustement(out Vector3 correctedPosition)
    {
        correctedPosition = default;
        int tick = Math.Min(m_ClientTicks.Newest, m_ServerTicks.Newest);
        if (!m_ServerTicks.TryGet(tick, out var server) || !m_ClientTicks.TryGet(tick, out var client)) return false;
        if (Vector3.Distance(server, client) <= c_AdjustementDistance) return false;
        if (tick < m_ServerTicks.Newest && m_ServerTicks.TryGet(m_ServerTicks.Newest, out var newest)) (tick, server) = (m_ServerTicks.Newest, newest);
        correctedPosition = server + m_ClientTicks.MovedSince(tick);
        Clear();
        return true;
    }

    public void Clear()
    {
        m_ServerTicks.Clear();
        m_ClientTicks.Clear();
    }

    readonly record struct TickData(int Tick, Vector3 Position);

    /// <summary>The last few seconds, in places that are used again.</summary>
    sealed class History
    {
        const int c_Ticks = 256;

        readonly TickData[] m_Entries = new TickData[c_Ticks];

        public int Newest { get; private set; }

        public void Add(int tick, Vector3 position)
        {
            ref var entry = ref m_Entries[tick & c_Ticks - 1];
            if (entry.Tick == tick) return;
            entry = new(tick, position);
            Newest = Math.Max(Newest, tick);
        }

        public bool TryGet(int tick, out Vector3 position)
        {
            var entry = m_Entries[tick & c_Ticks - 1];
            position = entry.Position;
            return tick > 0 && entry.Tick == tick;
        }

        public Vector3 MovedSince(int tick)
        {
            Vector3? first = null;
            for (; tick <= Newest; tick++)
                if (TryGet(tick, out var position)) first ??= position;
            return first is { } from && TryGet(Newest, out var last) ? last - from : Vector3.Zero;
        }

        public void Clear() => Array.Clear(m_Entries);
    }
}
