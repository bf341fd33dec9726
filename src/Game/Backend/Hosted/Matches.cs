namespace PawBrawl.Backend.Hosted;

/// <param name="ServerUrl">Host and port of the region's beacon; without a host it is that of the services.</param>
public sealed record QosServer(string Region, string ServerUrl);
public sealed record QosServers(List<QosServer> Servers);

/// <summary>Where match servers run, and what answers pings there.</summary>
public sealed record ListQosServers : HostedRequest<QosServers>;

public sealed record RequestedServer(string Region, string SessionId, string ServerId, string BuildId, string VmId);

/// <summary>A match server for these players alone. The answer comes once they can join.</summary>
/// <param name="PreferredRegions">The best first.</param>
public sealed record RequestMultiplayerServer(string BuildAlias, IReadOnlyList<string> PreferredRegions, string SessionId, IReadOnlyList<string> InitialPlayers, string SessionCookie) : HostedRequest<RequestedServer>;

/// <param name="Address">Without a host it is that of the services.</param>
public sealed record Room(string Name, string Region, string Address);
public sealed record FoundRoom(Room? Room);

/// <summary>Where a session is that is known by its name.</summary>
public sealed record FindRoom(string Name) : HostedRequest<FoundRoom>;

/// <summary>Others can join a session of this program. False when its name is taken.</summary>
public sealed record AnnounceRoom(string Name, string Region, string Address) : HostedRequest<bool>;
public sealed record WithdrawRoom(string Name) : HostedRequest<bool>;

/// <param name="SessionCookie">The rules, as whoever asked for the match wrote them.</param>
/// <param name="Players">Nobody else is let in.</param>
public sealed record MatchOrder(string SessionId, string Region, string SessionCookie, List<string> Players);
public sealed record AwaitedMatch(MatchOrder? Order);

/// <summary>A match server asks what to run. Without an order it asks again; refused, it ends.</summary>
public sealed record AwaitMatch : HostedRequest<AwaitedMatch>;

/// <summary>A match server's players can join.</summary>
public sealed record OpenMatch(string Name, string Region, string Address) : HostedRequest<bool>;
