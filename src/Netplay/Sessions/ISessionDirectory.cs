namespace PawBrawl.Netplay.Sessions;

/// <summary>Where sessions are found: players know their names, never their addresses.</summary>
public interface ISessionDirectory
{
    /// <summary>None when no such session is open.</summary>
    Task<SessionEntry?> Find(string name, string region);

    /// <summary>Makes a session known. False when its name is taken.</summary>
    Task<bool> Announce(SessionEntry session);

    Task Withdraw(SessionEntry session);
}

public sealed record SessionEntry(string Name, string Region, string Address);
