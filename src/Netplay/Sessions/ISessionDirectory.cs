namespace PawBrawl.Netplay.Sessions;

/// <summary>Where sessions are found: players know their names, never their addresses.</summary>
public interface ISessionDirectory
{
    /// <summary>None when no such session is open.</summary>
    Task<SessionEntry?> Find(string name, string region);

    /// <summary>Makes a session known. False when its name is taken.</summary>
    Task<bool> Announce(SessionEntry session);

    Task Withdraw(SessionEntry session);

    /// <summary>Shared sessions are held where this directory is, not by the program of the player who opens one.</summary>
    bool HoldsSharedSessions => false;

    /// <summary>A shared session that is held there, opened if need be. None when it may not be; whoever cannot be asked, or refuses for another reason, throws.</summary>
    /// <param name="version">Of the programs that can join it.</param>
    Task<SessionEntry?> OpenShared(StartArguments arguments, string version) => Task.FromResult<SessionEntry?>(null);
}

public sealed record SessionEntry(string Name, string Region, string Address)
{
    /// <summary>Proves there, and nowhere else, who the player is. None where the directory gives out no such proofs: then the player's own is shown.</summary>
    public string? Ticket { get; init; }

    /// <summary>Never the ticket.</summary>
    public override string ToString() => $"{Name} at {Address}";
}
