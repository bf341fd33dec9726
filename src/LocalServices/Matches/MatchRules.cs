using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Api;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.LocalServices.Matches;

/// <summary>
/// Writes what match servers are told to run. Nobody else decides about a match that pays: only friends who fight each other in a
/// private room choose for themselves, and as they could agree on who wins, they earn nothing.
/// </summary>
static class MatchRules
{
    /// <summary>For a player alone, or for a party on one side; all others are bots.</summary>
    /// <param name="wish">What his game has written.</param>
    /// <param name="players">With the ids by which matches name them.</param>
    /// <param name="battles">How many the player who asks has finished. Alone, mode and map follow from it: he could leave before each fight until he likes both.</param>
    public static MatchOrder ForParty(string session, string region, PawBrawlServerSessionCookie wish, IReadOnlyList<(string Player, string Entity)> players, int battles)
    {
        PawBrawlServerSessionCookie cookie = new() { ForcedGameMode = battles % 2 == 0 ? EArenaGameMode.FreeForAll : EArenaGameMode.TeamVersus, ForcedPublicMap = battles / 2 % 2 == 0 ? EPawBrawlMap.LD02 : EPawBrawlMap.LD04 };
        if (wish.IsPrivateGameDedicatedServer)
            cookie = new()
            {
                IsPrivateGameDedicatedServer = true, BotsEnabled = wish.BotsEnabled,
                ForcedGameMode = wish.ForcedGameMode is EArenaGameMode.FreeForAll or EArenaGameMode.TeamVersus ? wish.ForcedGameMode : EArenaGameMode.None,
                ForcedPublicMap = wish.ForcedPublicMap is EPawBrawlMap.LD02 or EPawBrawlMap.LD04 ? wish.ForcedPublicMap : EPawBrawlMap.None,
                InitialPlayersWithTeamAssignment = Assign(players.Select(player => (player.Entity,
                    wish.InitialPlayersWithTeamAssignment.Any(seat => seat.Entity.Id == player.Entity && seat.TeamId == PawBrawlServerSessionCookie.c_SecondTeam) ? PawBrawlServerSessionCookie.c_SecondTeam : PawBrawlServerSessionCookie.c_FirstTeam))),
            };
        else if (players.Count > MatchQueue.c_MostMembers) throw ApiError.Invalid($"At most {MatchQueue.c_MostMembers} players are on one side.");
        else if (players.Count > 1)
            cookie = new()
            {
                IsPartyDedicatedServer = true, ForcedGameMode = EArenaGameMode.TeamVersus,
                InitialPlayersWithTeamAssignment = Assign(players.Select(static player => (player.Entity, PawBrawlServerSessionCookie.c_FirstTeam))),
            };
        return new(session, region, cookie.ToJson(), [.. players.Select(static player => player.Player)], IsPaid: !wish.IsPrivateGameDedicatedServer);
    }

    /// <param name="isPaid">Whether everybody could have been in it.</param>
    public static MatchOrder ForFound(FoundMatch match, bool isPaid) => new(match.Id, match.Region, new PawBrawlServerSessionCookie
    {
        ForcedGameMode = match.Pair.Mode == Pairing.c_Teams ? EArenaGameMode.TeamVersus : EArenaGameMode.FreeForAll,
        InitialPlayersWithTeamAssignment = Assign(match.Members.Select(static member => (member.Player.Entity, member.TeamId))),
    }.ToJson(), [.. match.Members.Select(static member => member.Player.Asker.Player)], isPaid);

    static List<TeamAssignment> Assign(IEnumerable<(string Entity, string TeamId)> seats) => [.. seats.Select(static seat => new TeamAssignment(null, new(seat.Entity, EntityKey.c_Player), seat.TeamId))];
}
