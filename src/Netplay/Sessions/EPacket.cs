namespace PawBrawl.Netplay.Sessions;

/// <summary>First three bits of every datagram.</summary>
enum EPacket
{
    /// <summary>From the server: all that differs from a tick the client has acknowledged.</summary>
    Snapshot = 1,
    /// <summary>From a client: its inputs, calls and what it has got.</summary>
    Input,
    /// <summary>A numbered piece of a packet too long for one datagram.</summary>
    Part,
    /// <summary>From the server: the whole session, for one who joins.</summary>
    Welcome,
    /// <summary>From a joining client: which parts of its welcome have come.</summary>
    Progress,
}
