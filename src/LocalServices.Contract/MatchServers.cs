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

public sealed record GetNetworkingToken(string ApplicationId) : HostedRequest<NetworkingToken>;
