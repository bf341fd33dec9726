using System.Collections.Concurrent;
using System.Net;
using PawBrawl.Backend.Hosted;

namespace PawBrawl.LocalServices.Matches;

/// <summary>Where open sessions are. One whose host has gone is no longer found, and its name is free.</summary>
/// <param name="isThere">Whether a player or match server still runs.</param>
sealed class Rooms(Func<string, bool> isThere)
{
    const int c_LongestText = 64;

    readonly ConcurrentDictionary<string, (Room Room, string Host)> m_Rooms = [];

    public (Room Room, string Host)? Find(string name) => m_Rooms.TryGetValue(name, out var found) && isThere(found.Host) ? found : null;

    /// <summary>False when the name is taken by somebody else.</summary>
    public bool Announce(Room room, string host)
    {
        if (room.Name.Length is 0 or > c_LongestText || room.Address.Length > c_LongestText || room.Region.Length > c_LongestText) return false;
        foreach (var (name, known) in m_Rooms)
            if (known.Host == host || !isThere(known.Host)) m_Rooms.TryRemove(new(name, known));
        return m_Rooms.TryAdd(room.Name, (room, host));
    }

    /// <summary>The same for a player: where he is, and never under a name like those of match servers, which their players trust.</summary>
    /// <param name="address">Where his request came from.</param>
    public bool AnnounceFrom(string address, Room room, string player)
    {
        if (Guid.TryParse(room.Name.Split('@')[0], out _) || !ushort.TryParse(room.Address[(room.Address.LastIndexOf(':') + 1)..], out ushort port)) return false;
        return Announce(room with { Address = IPAddress.TryParse(address, out var from) && !IPAddress.IsLoopback(from) ? new IPEndPoint(from, port).ToString() : $":{port}" }, player);
    }

    public void Withdraw(string name, string host)
    {
        if (m_Rooms.TryGetValue(name, out var known) && known.Host == host) m_Rooms.TryRemove(new(name, known));
    }
}
