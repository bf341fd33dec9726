using System.Text.Json.Serialization;

namespace PawBrawl.Backend.Hosted;

/// <param name="ServerUrl">Host and port of the region's beacon; without a host it is that of the services.</param>
public sealed record QosServer(string Region, string ServerUrl);
public sealed record QosServers(List<QosServer> Servers);

/// <summary>Where match servers run, and what answers pings there.</summary>
public sealed record ListQosServers : HostedRequest<QosServers>;

/// <param name="SessionId">The one asked for, or one that was opened for the same players just now and that nobody has entered yet.</param>
/// <param name="ServerId">None while the server still starts, or one of the player's earlier ones still ends: to be asked for again.</param>
public sealed record RequestedServer(string Region, string SessionId, string? ServerId, string BuildId, string VmId);

/// <summary>A match server for these players alone. The answer comes once they can join.</summary>
/// <param name="PreferredRegions">The best first.</param>
/// <param name="InitialPlayers">The player, and others of his party.</param>
/// <param name="SessionCookie">What he would like. Only friends who fight each other in a private room choose for themselves, and earn nothing.</param>
public sealed record RequestMultiplayerServer(string BuildAlias, IReadOnlyList<string> PreferredRegions, string SessionId, IReadOnlyList<string> InitialPlayers, string SessionCookie, string Version) : HostedRequest<RequestedServer>;

/// <param name="Address">Without a host it is that of the services.</param>
public sealed record Room(string Name, string Region, string Address);

/// <param name="Ticket">Proves to this one session, for some minutes, who the player is. None for another player's session, to which nobody proves anything.</param>
public sealed record FoundRoom(Room? Room, string Ticket = "")
{
    /// <summary>Never the ticket.</summary>
    public override string ToString() => $"{Room}";
}

/// <summary>Where a session is that is known by its name.</summary>
public sealed record FindRoom(string Name) : HostedRequest<FoundRoom>;

/// <summary>Others can join a session of this program. False when its name is taken, or one that match servers have.</summary>
/// <param name="Address">Only its port counts: a player is where his requests come from.</param>
public sealed record AnnounceRoom(string Name, string Region, string Address) : HostedRequest<bool>;
public sealed record WithdrawRoom(string Name) : HostedRequest<bool>;

/// <param name="SessionCookie">The rules, as the services wrote them.</param>
/// <param name="Players">Nobody else is let in.</param>
/// <param name="IsPaid">Its players earn something: never where they could agree on who wins.</param>
public sealed record MatchOrder(string SessionId, string Region, string SessionCookie, List<string> Players, bool IsPaid);
public sealed record AwaitedMatch(MatchOrder? Order);

/// <summary>A match server asks what to run. Without an order it asks again; refused, it ends.</summary>
/// <param name="Version">Games of other versions are told so before they search.</param>
public sealed record AwaitMatch(string Version) : HostedRequest<AwaitedMatch>;

/// <summary>A match server's players can join.</summary>
public sealed record OpenMatch(string Name, string Region, string Address) : HostedRequest<bool>;

/// <summary>A match server's fight begins, or goes on without somebody who has left.</summary>
/// <param name="Session">As it will stand in the battle's report.</param>
/// <param name="Players">Who is there.</param>
public sealed record BeginMatch(string Session, IReadOnlyList<string> Players) : HostedRequest<bool>;

/// <summary>The session of a party, held by the services. None when there is no such party.</summary>
/// <param name="IsNew">Begins a party. Without this its code must be known, and be that of one.</param>
/// <param name="IsBack">The player has been in it: another one under the same code is none of his.</param>
public sealed record OpenParty(string Name, string Region, string Version, int MostPlayers, int PartyType, bool IsNew, bool IsBack = false) : HostedRequest<FoundRoom>
{
    /// <summary>Ends the name of the session in which a party meets after a match.</summary>
    public const string c_AfterMatch = "-post";

    /// <summary>The template by which each member shows himself to the others.</summary>
    public const string c_Record = "PawBrawl/Party/FusionPartyPlayerData";

    /// <summary>The only other one in its sessions.</summary>
    public const string c_Countdown = "PawBrawl/Party/PartyCountdownTimer";

    /// <summary>The property of the session that says what kind of party it is.</summary>
    public const string c_PartyType = "partyType";

    /// <summary>By which friends join, whichever of the party's sessions is named.</summary>
    public static string CodeOf(string name) => name.EndsWith(c_AfterMatch, StringComparison.Ordinal) ? name[..^c_AfterMatch.Length] : name;
}

/// <summary>Lets newcomers into the player's party, or keeps them out.</summary>
public sealed record SetPartyOpen(string Name, bool IsOpen) : HostedRequest<bool>;

/// <summary>
/// Ends somebody's part in a party, and gives his place in its order away: the player leaves for good, or he is the first in that order and sends
/// another one away.
/// </summary>
/// <param name="Name">Of the session in which the player is, or was.</param>
public sealed record EndMembership(string Name, string Member) : HostedRequest<bool>;

/// <param name="Latency">Milliseconds.</param>
public sealed record RegionLatency([property: JsonPropertyName("Region")] string Region, [property: JsonPropertyName("Latency")] int Latency);

/// <summary>What a search says about a player. The names in the JSON are those of the members.</summary>
public sealed record PBMatchmakingPlayerAttributesData(
    [property: JsonPropertyName("PlayerCount")] int PlayerCount, [property: JsonPropertyName("Latencies")] IReadOnlyList<RegionLatency> Latencies,
    [property: JsonPropertyName("GameVersion")] string GameVersion, [property: JsonPropertyName("ArenaGameModes")] IReadOnlyList<string> ArenaGameModes);

public sealed record MatchmakingPlayerRecord(EntityKey Entity, PBMatchmakingPlayerAttributesData Attributes);
public sealed record CreatedTicket(string TicketId);

/// <summary>Ends whatever search the player is in.</summary>
public sealed record CancelAllMatchmakingTickets(string QueueName) : HostedRequest<bool>;

/// <param name="MembersToMatchWith">The rest of the party. The search begins when all have joined the ticket.</param>
public sealed record CreateMatchmakingTicket(string QueueName, MatchmakingPlayerRecord Creator, IReadOnlyList<EntityKey> MembersToMatchWith, int GiveUpAfterSeconds, string Version) : HostedRequest<CreatedTicket>;
public sealed record JoinMatchmakingTicket(string QueueName, string TicketId, MatchmakingPlayerRecord Member, string Version) : HostedRequest<bool>;

/// <summary>The way of a search, from its creation to a match or to nothing.</summary>
public enum ETicket { WaitingForPlayers, WaitingForMatch, WaitingForServer, Matched, Canceled }

/// <param name="Status">The name of an <see cref="ETicket"/>.</param>
public sealed record TicketState(string Status, string? MatchId, string? CancellationReason);

/// <summary>How a search stands. The answer waits for up to six seconds until there is something new.</summary>
public sealed record GetMatchmakingTicket(string QueueName, string TicketId) : HostedRequest<TicketState>;
public sealed record CancelMatchmakingTicket(string QueueName, string TicketId) : HostedRequest<bool>;

public sealed record MatchMember(EntityKey Entity, string TeamId);
public sealed record MatchState(string MatchId, string Region, List<MatchMember> Members);
public sealed record GetMatch(string QueueName, string MatchId) : HostedRequest<MatchState>;

/// <param name="AverageSeconds">Until a match was found; none when there was none of late.</param>
public sealed record QueueStatistics(double? AverageSeconds);
public sealed record GetQueueStatistics(string QueueName) : HostedRequest<QueueStatistics>;
