/*
 * Answers the game's questions about the running league season and its leaderboard, and lets tools
 * create a season or enter a battle result by hand. Seasons holds the rules and the stored points;
 * the code here turns them into answers and adds names, looks and levels from the players' data.
 * Questions from players go through the local Ask, which hands over the player's entry into the
 * season apart from the answer. Season, points and places are read from the database for each
 * answer.
 */
using System.Text.Json.Nodes;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Hosted;
using PawBrawl.LocalServices.Profiles;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.League;

/// <summary>
/// PlayerProfile is null when no player asks, PreviousSeason also when the player has no earlier
/// result.
/// </summary>
sealed record SeasonAnswer(
    int SeasonCounter, string Name, DateTimeOffset SeasonStartDate, DateTimeOffset SeasonEndDate, DateTimeOffset RewardClaimStartDate,
    DateTimeOffset RewardClaimEndDate, RankBand[] Rank, string Comments, Standing? PlayerProfile, PreviousResult? PreviousSeason);

/// <param name="RankPosition">Counts from 0, unlike the leaderboard's.</param>
sealed record Standing(string PlayerId, int RankPoints, int RankPosition, string BuddiesGameTeam, string? UserName, string DisplayName);

/// <summary>
/// The rewards are those of the rank reached, not of a place on the leaderboard.
/// </summary>
sealed record PreviousResult(string FinalRank, string SeasonName, int SeasonCounter, Reward[] Rewards);

/// <summary>
/// RankPosition counts from 1, and RankPoints are never shown below 0.
/// </summary>
sealed record LeaderboardEntry(
    string PlayerId, string? UserName, string PlayFabDisplayName, JsonNode? AvatarSkyn, int Level, int RankPoints, int RankPosition,
    IReadOnlyList<LeaderboardReward> Rewards);

/// <param name="Name">The item's friendly id.</param>
sealed record LeaderboardReward(string Name, string Quantity);

sealed class LeagueOperations(ServiceContent content, Seasons seasons)
{
    const int c_Places = 50;

    public void AddTo(Operations api)
    {
        Ask("zenithLeague", (call, season) => Answer(call.Data, season, call.Player));
        Ask("zenithLeagueGetLeaderboard", (call, season) => Leaderboard(call.Data, season));
        api.FromTools("zenithLeagueCreateSeason", CreateSeason);
        api.FromTools("zenithLeagueTestUpdatePlayerStats", call =>
        {
            var input = call.Arguments.Record("zenithLeagueAddPlayerStatsInput");
            var (player, won) = (input.Text("playerId"), input.Flag("win"));
            // A missing rank is taken as a missing player, and has to be noticed before Enter is
            // called for that id.
            if (seasons.CurrentRank(call.Data, player) == null) throw ApiError.NotFound("There is no such player.");
            // A win adds as much as a defeat takes: with a usual change of 10 it is 10 or -10. The
            // same number is passed on twice below.
            int change = content.Economy.Battle.LeaguePoints.UsualMmrChange * (won ? 1 : -1);
            seasons.AddBattle(call.Data, seasons.Enter(call.Data, player, call.Now), player, change, change, hasFought: true, Math.Max(0, input.Int("totalCrystals")), won);
            return true;
        });

        // Whether an entry is due, the entry itself and the answer are three separate functions.
        // The answer relies on a current season being there by then.
        void Ask(string name, Func<PlayerCall, Season, object?> answer) =>
            api.AskUpToDate(name, call => seasons.IsDue(call.Data, call.Player, call.Now), call => seasons.Enter(call.Data, call.Player, call.Now), call => answer(call, seasons.Current(call.Data)!));
    }

    SeasonAnswer Answer(Database data, Season season, string? player)
    {
        // The LEFT JOIN keeps guests, who have no account and so no username. An id without a row
        // in players gives no standing at all.
        var standing = player == null ? null : data.First("SELECT p.name, a.username FROM players p LEFT JOIN accounts a ON a.player = p.id WHERE p.id = ?1",
            row => new Standing(player, Seasons.Points(data, season, player), Seasons.PlaceOf(data, season, player),
                string.Join(",", Loadout.Read(data, player, content.TitleData.StarterPackItems).Buddies), row.OptionalText(1), row.Text(0)), player);
        // A pattern of two parts does not match null, so a player without an earlier result gets
        // null here.
        var previous = player != null && Seasons.Previous(data, season, player) is var (last, rank)
            ? new PreviousResult(rank.RankType, seasons.NameOf(last.Counter), last.Counter, rank.Rewards)
            : null;
        return new SeasonAnswer(season.Counter, seasons.NameOf(season.Counter), season.Starts, season.Ends, season.ClaimStarts, season.ClaimEnds, season.Ranks,
            season.Comments, standing, previous);
    }

    IReadOnlyList<LeaderboardEntry> Leaderboard(Database data, Season season)
    {
        // Raised once per row, in the order of the query. Arguments are evaluated from left to
        // right, so the rewards after it already see the new place: the first row gets 1 for both.
        var place = 0;
        // Sorts by the stored points but shows at least 0: players at -5 and -20 both show 0 and
        // still keep their order. Equal points are ordered by player id, so places do not change
        // between two requests.
        return data.List("""
            SELECT s.player, a.username, p.name, p.experience, MAX(s.points, 0)
            FROM season_players s JOIN players p ON p.id = s.player LEFT JOIN accounts a ON a.player = p.id
            WHERE s.season = ?1 ORDER BY s.points DESC, s.player LIMIT ?2
            """, row => new LeaderboardEntry(
                row.Text(0), row.OptionalText(1), row.Text(2), Loadout.Read(data, row.Text(0), content.TitleData.StarterPackItems).AvatarSkin,
                Levels.Of(content.Economy.Levels, row.Int(3)), row.Int(4), ++place,
                [.. Seasons.RewardsOfPlace(season, place).Select(reward => new LeaderboardReward(reward.FriendlyId, reward.Amount.ToString()))]),
            season.Counter, c_Places);
    }

    object CreateSeason(Call call)
    {
        var input = call.Arguments.Record("zenithLeagueSeasonInput");
        var (starts, ends) = (input.Time("seasonStartDate") ?? default, input.Time("seasonEndDate") ?? default);
        // Each band's rewards pass the catalog's check before they become part of the season.
        var ranks = input.Records("rank").Select(rank => new RankBand(
            rank.Text("rankType"), rank.Int("rankPointsFrom"), rank.Int("rankPointsTo"), rank.Int("losingRankPoints"),
            content.Catalog.CheckGifts(rank.Records("rewards").Select(reward => new Reward(reward.Text("rewardFriendlyId"), reward.Int("amount")))))).ToArray();
        // Each band has to end below the start of the next: 0 to 99 and 100 to 199 pass, 0 to 100
        // and 100 to 199 do not, as 100 would be in both. Gaps are let through. An empty list is
        // no mistake; the usual ranks are taken then.
        if (ranks.Length > 0 && (ranks[0].RankPointsFrom != 0 || ranks.Zip(ranks.Skip(1)).Any(pair => pair.First.RankPointsTo >= pair.Second.RankPointsFrom)))
            throw ApiError.Invalid("Rank bands start at 0 points, rise and do not overlap.");
        // Each entry covers a single place, so its position is both first and last. A quantity
        // that is no number goes to the check as 0. Nothing runs until ToArray below, which still
        // comes before Schedule, so a gift refused there leaves no season behind.
        var places = input.Records("leaderboard").Select(place => new PlaceReward(place.Int("position"), place.Int("position"),
            content.Catalog.CheckGifts(place.Records("rewards").Select(reward => new Reward(reward.Text("name"), int.TryParse(reward.Text("quantity"), out var amount) ? amount : 0)))));

        var rules = content.Economy.League;
        // What the tool leaves out is filled in: claiming starts when the season ends and lasts
        // until ClaimDays after that end, even if a later start was given. With 7 days and an end
        // on the 10th, it closes on the 17th. Ranks and place rewards are replaced as whole lists,
        // not entry by entry.
        var season = seasons.Schedule(call.Data, new Season(0, starts, ends, input.Time("rewardClaimStartDate") ?? ends,
            input.Time("rewardClaimEndDate") ?? ends.AddDays(rules.ClaimDays), input.Text("comments"), ranks.Length > 0 ? ranks : rules.Ranks,
            places.ToArray() is { Length: > 0 } rewarded ? rewarded : rules.Leaderboard), call.Now);
        // Answers with the season that Schedule returned, not with the one passed in, whose
        // counter is only 0.
        return Answer(call.Data, season, player: null);
    }
}
