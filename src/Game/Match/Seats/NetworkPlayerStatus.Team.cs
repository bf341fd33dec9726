using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Seats;

/// <summary>For which team the player of a seat fights. The host decides.</summary>
public sealed partial class NetworkPlayerStatus
{
    /// <summary>A team that he already has stays.</summary>
    EPawBrawlTeam GetTeam() => Team != EPawBrawlTeam.None ? Team : PublicTeamAttribution();

    /// <summary>A colour of his own, the team that matchmaking has given him, or the smaller one. Bots of missing players fill up who is there.</summary>
    EPawBrawlTeam PublicTeamAttribution() =>
        ServerNetworker.GetGameMode() != EArenaGameMode.TeamVersus ? GetFreeTeam()
        : MatchmakingData.Players != null && WaitingRoom.Instance is not { GameStarted: true } ? SelectMatchmakingTeam()
        : GetTeamWithLowestPlayerCountInLobby();

    EPawBrawlTeam SelectMatchmakingTeam() => MatchmakingData.Players!.FirstOrDefault(player => player.EntityId == EntityID)?.TeamId switch
    {
        null or "" => GetTeamWithLowestPlayerCountInMatchmakingData(),
        var text => int.TryParse(text, out int team) ? (EPawBrawlTeam)team : EPawBrawlTeam.None,
    };

    static EPawBrawlTeam GetTeamWithLowestPlayerCountInMatchmakingData()
    {
        return Expected(EPawBrawlTeam.Blue) < Expected(EPawBrawlTeam.Red) ? EPawBrawlTeam.Blue : EPawBrawlTeam.Red;

        // Matched players, whether they are here yet or not, and those in their seats whom nobody has matched.
        static int Expected(EPawBrawlTeam team) => MatchmakingData.Players!.Count(player => player.TeamId == ((int)team).ToString())
            + GetNetworkPlayerStatusFromTeam(team).Count(static seat => MatchmakingData.Players!.All(player => player.EntityId != seat.EntityID || player.TeamId.Length == 0));
    }

    /// <summary>None when all eight are taken.</summary>
    static EPawBrawlTeam GetFreeTeam()
    {
        for (var team = EPawBrawlTeam.Red; team <= EPawBrawlTeam.Black; team++)
            if (Count(team) == 0) return team;
        return EPawBrawlTeam.None;
    }

    static EPawBrawlTeam GetTeamWithLowestPlayerCountInLobby() => Count(EPawBrawlTeam.Blue) < Count(EPawBrawlTeam.Red) ? EPawBrawlTeam.Blue : EPawBrawlTeam.Red;

    static int Count(EPawBrawlTeam team) => GetNetworkPlayerStatusFromTeam(team).Count;
}
