using Newtonsoft.Json;
using PawBrawl.Backend.Hosted;

namespace PawBrawl.Online.Matchmaking;

/// <summary>An expected player, with the team that he is on.</summary>
/// <param name="Attributes">Always none.</param>
public sealed record TeamAssignment(object? Attributes, EntityKey Entity, string TeamId);

/// <summary>Tells a match server what to run. The order of the members is that of the JSON.</summary>
public sealed record PawBrawlServerSessionCookie
{
    public bool IsPartyDedicatedServer { get; init; }
    public bool IsPrivateGameDedicatedServer { get; init; }

    /// <summary>None leaves it to the server, as with the map.</summary>
    public EArenaGameMode ForcedGameMode { get; init; } = EArenaGameMode.None;
    public EPawBrawlMap ForcedPublicMap { get; init; } = EPawBrawlMap.None;
    public IReadOnlyList<TeamAssignment> InitialPlayersWithTeamAssignment { get; init; } = [];
    public bool BotsEnabled { get; init; } = true;

    public string ToJson() => JsonConvert.SerializeObject(this);
}
