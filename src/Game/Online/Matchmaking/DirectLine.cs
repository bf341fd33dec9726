using PawBrawl.Netplay.Sessions;

namespace PawBrawl.Online.Matchmaking;

/// <summary>For programs that need no matchmaking: a player who was told an address finds every session there, a server remembers where it is.</summary>
public sealed class DirectLine(string? address = null) : ISessionDirectory
{
    /// <summary>None on a server that has not opened a session yet.</summary>
    public string? Address { get; private set; } = address;

    public Task<SessionEntry?> Find(string name, string region) => Task.FromResult(Address != null ? new SessionEntry(name, region, Address) : null);

    public Task<bool> Announce(SessionEntry session)
    {
        Address = session.Address;
        return Task.FromResult(true);
    }

    public Task Withdraw(SessionEntry session) => Task.CompletedTask;
}
