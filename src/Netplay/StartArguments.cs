namespace PawBrawl.Netplay;

public sealed record StartArguments(EGameMode Mode, string SessionName)
{
    /// <summary>Most players, this peer included if it is one.</summary>
    public int PlayerCount { get; init; } = 8;

    /// <summary>Where the session is looked for and announced.</summary>
    public string Region { get; init; } = "";

    /// <summary>Told to everybody who joins.</summary>
    public IReadOnlyDictionary<string, int> Properties { get; init; } = new Dictionary<string, int>();

    /// <summary>Host only: user ids of those who are let in; none for everybody.</summary>
    public IReadOnlyList<string>? Admitted { get; init; }

    /// <summary>Shared sessions: addresses of all that its players make. Whatever else somebody sends is left out; none for everything.</summary>
    public IReadOnlyList<string>? Templates { get; init; }

    /// <summary>Shared sessions: a name that nobody has used yet. Without this only who has been in a session can open it anew.</summary>
    public bool IsNew { get; init; }

    /// <summary>Shared sessions: the player has been in it. He does not want into that of others who have the same name.</summary>
    public bool IsBack { get; init; }

    /// <summary>Signed proof of who this player is; see <see cref="Sessions.SessionTicket"/>.</summary>
    public string Ticket { get; init; } = "";
}

public readonly record struct StartResult(EShutdownReason Reason)
{
    public bool Ok => Reason == EShutdownReason.Ok;
}
