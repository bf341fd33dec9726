using System.Text.Json;
using PawBrawl.Backend.Hosted;

namespace PawBrawl.Online.Matchmaking;

/// <summary>An expected player, with the team that he is on.</summary>
/// <param name="Attributes">Always none.</param>
public sealed record TeamAssignment(object? Attributes, EntityKey Entity, string TeamId);

/// <summary>Tells a match server what to run. A game sends one as a wish; the services write the one that counts. The order of the members is that of the JSON.</summary>
public sealed record PawBrawlServerSessionCookie
{
    /// <summary>The sides of a match.</summary>
    public const string c_FirstTeam = "0", c_SecondTeam = "1";

    static readonly JsonSerializerOptions s_Read = new() { RespectNullableAnnotations = true };

    public bool IsPartyDedicatedServer { get; init; }
    public bool IsPrivateGameDedicatedServer { get; init; }

    /// <summary>None leaves it to the server, as with the map.</summary>
    public EArenaGameMode ForcedGameMode { get; init; } = EArenaGameMode.None;
    public EPawBrawlMap ForcedPublicMap { get; init; } = EPawBrawlMap.None;
    public IReadOnlyList<TeamAssignment> InitialPlayersWithTeamAssignment { get; init; } = [];
    public bool BotsEnabled { get; init; } = true;

    public string ToJson() => JsonSerializer.Serialize(this);

    /// <summary>A text that makes no sense is as good as none.</summary>
    public static PawBrawlServerSessionCookie Read(string text)
    {
        try
        {
            var cookie = JsonSerializer.Deserialize<PawBrawlServerSessionCookie>(text, s_Read) ?? new();
            return cookie with { InitialPlayersWithTeamAssignment = [.. cookie.InitialPlayersWithTeamAssignment.Where(static seat => seat is { Entity.Id: not null })] };
        }
        catch (JsonException) { return new(); }
    }
}
