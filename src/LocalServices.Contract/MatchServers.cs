namespace PawBrawl.Backend.Hosted;

public sealed record BuildAlias(string AliasName, string AliasId);
public sealed record BuildAliases(List<BuildAlias> Aliases);

/// <summary>The names under which builds of the match server can be asked for.</summary>
public sealed record ListBuildAliases : HostedRequest<BuildAliases>;

/// <param name="Token">Proves to a session who the player is. Never logged or shown.</param>
public sealed record NetworkingToken(string Token)
{
    public override string ToString() => nameof(NetworkingToken);
}

/// <summary>For servers that run matches by themselves, whose address the player was told. Whatever the services open comes with a proof of its own.</summary>
public sealed record GetNetworkingToken(string ApplicationId) : HostedRequest<NetworkingToken>
{
    /// <summary>The session of all such servers, and the only one that the proof opens.</summary>
    public const string c_Session = "1337";
}
