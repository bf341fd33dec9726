using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Matches;

/// <summary>Searching for a match with others. Each queue is a name; who names the same one meets. Those of the game's builds are one.</summary>
/// <param name="servers">None where nobody can play anyway.</param>
sealed class QueueOperations(MatchQueue queue, ServerPool? servers, Region[] regions)
{
    /// <summary>Of any text that a search brings along: as long as it is known, so are they.</summary>
    const int c_LongestName = 64;

    static readonly TimeSpan s_LongestSearch = TimeSpan.FromSeconds(30);

    /// <summary>One that ended sooner would take others without ever being old enough to be taken.</summary>
    static readonly TimeSpan s_ShortestSearch = TimeSpan.FromSeconds(6);

    public void AddTo(Operations api)
    {
        api.Ask(nameof(CancelAllMatchmakingTickets), call => Done(() => queue.CancelAll(EntityOf(call.Data, call.Player))));
        api.Ask(nameof(CreateMatchmakingTicket), call => new CreatedTicket(queue.Create(QueueOf(call.Arguments), SearcherOf(call, "creator"),
            [.. call.Arguments.Records("membersToMatchWith").Select(static member => member.Text("id"))], GiveUpOf(call.Arguments))), longestText: c_LongestName);
        api.Ask(nameof(JoinMatchmakingTicket), call => Done(() => queue.Join(QueueOf(call.Arguments), call.Arguments.Text("ticketId"), SearcherOf(call, "member"))), longestText: c_LongestName);
        api.Ask(nameof(CancelMatchmakingTicket), call => Done(() => queue.Cancel(QueueOf(call.Arguments), call.Arguments.Text("ticketId"), EntityOf(call.Data, call.Player))));
        api.Wait(nameof(GetMatchmakingTicket), static call => (Queue: QueueOf(call.Arguments), Id: call.Arguments.Text("ticketId"), Entity: EntityOf(call.Data, call.Player)), async asked =>
        {
            var ticket = await queue.Follow(asked.Queue, asked.Id, asked.Entity);
            return new TicketState(ticket.Status.ToString(), ticket.Match, ticket.Reason);
        });
        api.Ask(nameof(GetMatch), call =>
        {
            var match = queue.MatchOf(call.Arguments.Text("matchId"), EntityOf(call.Data, call.Player));
            return new MatchState(match.Id, match.Region, [.. match.Members.Select(static member => new MatchMember(new(member.Player.Entity, EntityKey.c_Player), member.TeamId))]);
        });
        api.Ask(nameof(GetQueueStatistics), _ => new QueueStatistics(queue.AverageTime));
    }

    static bool Done(Action work)
    {
        work();
        return true;
    }

    static string QueueOf(Input arguments) =>
        arguments.Text("queueName") is { Length: > 0 and <= c_LongestName } name ? name.StartsWith(MatchQueue.c_Main + "_") ? MatchQueue.c_Main : name : throw MatchQueue.Refuse(EPlayFabError.QueueNotFound, "There is no such queue.");

    static TimeSpan GiveUpOf(Input arguments) =>
        TimeSpan.FromSeconds(arguments.Int("giveUpAfterSeconds")) is var time && time > s_LongestSearch ? s_LongestSearch : time > s_ShortestSearch ? time : s_ShortestSearch;

    static string EntityOf(Database data, string player) => data.First("SELECT entity_id FROM players WHERE id = ?1", static row => row.Text(0), player)!;

    /// <summary>Who he is and how strong say the services; his game says the rest.</summary>
    Searcher SearcherOf(PlayerCall call, string name)
    {
        string version = call.Arguments.Text("version");
        servers?.CheckVersion(version);
        var attributes = call.Arguments.Record(name).Record("attributes");
        // Nobody can search where no other looks.
        var latencies = attributes.Records("Latencies").DistinctBy(static latency => latency.Text("Region")).Where(latency => regions.Any(region => region.Name == latency.Text("Region")))
            .ToDictionary(static latency => latency.Text("Region"), static latency => latency.Int("Latency"));
        var modes = attributes.Texts("ArenaGameModes").Intersect([Pairing.c_Teams, Pairing.c_Alone]).ToList();
        if (latencies.Count == 0 || modes.Count == 0) throw MatchQueue.Refuse(EPlayFabError.InvalidPlayerAttributes, "A search needs latencies and game modes.");
        var (entity, rating) = call.Data.First("SELECT entity_id, rating + forfeited FROM players WHERE id = ?1", static row => (row.Text(0), row.Real(1)), call.Player);
        return new(MatchOperations.AskerOf(call), entity, rating, version == "" ? attributes.Text("GameVersion") : version, latencies, modes);
    }
}
