using System.Globalization;
using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Hosted;
using PawBrawl.LocalServices.League;
using PawBrawl.LocalServices.Mail;
using PawBrawl.LocalServices.Matches;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Battles;

sealed record PlayerRewards(string PlayerId, IReadOnlyList<GrantedItem> Rewards);
sealed record PlayersRewards(PlayerRewards[] Players);

/// <summary>Takes the match servers' reports. A battle pays once; reported again, it answers the same as the first time.</summary>
/// <param name="tellOver">Hears which battle is over, and how its players have behaved.</param>
/// <param name="pays">Whether a battle pays a player who has fought in it until that time; another one that ran meanwhile may have done so.</param>
sealed class Settlement(ServiceContent content, Inventory inventory, Mailbox mailbox, Seasons seasons, DailyWins dailyWins, Action<string, IReadOnlyDictionary<string, EConduct>> tellOver, Func<string, string, DateTimeOffset, bool> pays)
{
    /// <summary>Far above what a match can bring.</summary>
    const int c_MaxCrystals = 3000;
    const int c_MaxMmrChange = 20;

    /// <summary>A report may come again within minutes. Counted, as the machine's clock may jump, and nobody is to be paid twice for that.</summary>
    const int c_Kept = 10_000;

    public void AddTo(Operations api)
    {
        api.FromMatchServer("battleStart", Start);
        api.FromMatchServer("battleSettle", (call, server) =>
        {
            Settle(call, server);
            return true;
        });
        api.FromMatchServer("battleSettleSL2", Settle);
    }

    static object Start(Call call, string server)
    {
        var battle = call.Arguments.Record("battleInfos");
        var started = call.Data.Run("INSERT OR IGNORE INTO battles (id, server, players, started) VALUES (?1, ?2, ?3, ?4)",
            IdOf(battle), server, StoredJson.Write(battle.Texts("players")), call.Now);
        return started == 1 || call.Data.Any("SELECT 1 FROM battles WHERE id = ?1 AND server = ?2", IdOf(battle), server);
    }

    PlayersRewards Settle(Call call, string server)
    {
        var outcome = call.Arguments.Record("outcome");
        // A room may see many matches; a report that is sent again names the same end.
        var (room, end) = (IdOf(outcome), outcome.Text("matchEndTime"));
        var id = end.Length > 0 ? $"{room} {end}" : room;
        var known = call.Data.First("SELECT server, players, rewards FROM battles WHERE id = ?1 OR (id = ?2 AND rewards IS NULL) ORDER BY rewards IS NULL",
            row => (Server: row.Text(0), Players: row.Json<string[]>(1), Rewards: row.OptionalText(2)), id, room);
        if (known.Server != null && known.Server != server) throw new ApiError("NOT_ALLOWED", "Another server runs this battle.");
        if (known.Rewards != null) return StoredJson.Read<PlayersRewards>(known.Rewards);

        var over = DateTimeOffset.TryParse(end, CultureInfo.InvariantCulture, out var told) && told < call.Now ? told : call.Now;
        var characters = outcome.Records("characters").ToLookup(character => character.Text("id"));
        var rewards = new PlayersRewards([.. outcome.RecordLists("players").SelectMany(team => team)
            .DistinctBy(player => player.Text("playerId"))
            .Where(player => IsPlaying(call.Data, player.Text("playerId"), known.Players))
            .Select(player => Reward(call, player, [.. characters[player.Text("playerId")]], outcome, room, over))]);
        call.Data.Run("""
            INSERT INTO battles (id, server, players, settled, rewards) VALUES (?1, ?2, ?3, ?4, ?5)
            ON CONFLICT DO UPDATE SET settled = ?4, rewards = ?5
            """, id, server, StoredJson.Write(rewards.Players.Select(player => player.PlayerId)), call.Now, StoredJson.Write(rewards));
        if (id != room) call.Data.Run("DELETE FROM battles WHERE id = ?1 AND rewards IS NULL", room);
        call.Data.Run("DELETE FROM battles WHERE COALESCE(settled, started) < (SELECT COALESCE(settled, started) FROM battles ORDER BY COALESCE(settled, started) DESC LIMIT 1 OFFSET ?1)", c_Kept - 1);
        tellOver(room, outcome.RecordLists("players").SelectMany(static team => team).DistinctBy(static player => player.Text("playerId")).ToDictionary(static player => player.Text("playerId"), player => ConductOf(player, HasWon(outcome, characters[player.Text("playerId")]))));
        return rewards;
    }

    static EConduct ConductOf(Input player, bool hasWon) =>
        player.Flag("hasLeft") ? player.Flag("wasLate") ? EConduct.Absent : EConduct.Left : player.Int("performanceScore") <= 0 ? EConduct.Absent : player.Flag("wasLate") ? EConduct.Late : hasWon ? EConduct.Won : EConduct.Fought;

    static bool HasWon(Input outcome, IEnumerable<Input> characters) => outcome.Text("winningTeam") is { Length: > 0 } winners && characters.Any(character => character.Text("team") == winners);

    PlayerRewards Reward(Call call, Input result, Input[] characters, Input outcome, string room, DateTimeOffset over)
    {
        var (data, now, rules) = (call.Data, call.Now, content.Economy.Battle);
        var player = result.Text("playerId");
        var won = HasWon(outcome, characters);
        var crystals = Math.Clamp(result.Int("numberOfCrystals"), 0, c_MaxCrystals);
        var mmrChange = Math.Clamp(result.Int("mmrChange"), -c_MaxMmrChange, c_MaxMmrChange);
        var score = Math.Clamp(result.Int("performanceScore"), 0, rules.Experience.PerformanceCap);
        var season = seasons.Enter(data, player, now);
        if (result.Flag("hasLeft") || score == 0 || !pays(player, room, over)) return Blame(data, season, player, mmrChange, outcome);
        // A match that anybody can join is soon over when all in it want that.
        double part = outcome.Int("lasted") is > 0 and < 100 and var percent ? percent / 100.0 : 1;
        var experience = (int)(part * (rules.Experience.Base + (won ? rules.Experience.Win : 0) + rules.Experience.PerPerformancePoint * score));
        var steps = (int)Math.Round(part * (rules.AdventureSteps.Battle + (won ? rules.AdventureSteps.Win : 0)));

        var battles = data.First("""
            UPDATE players SET battles = battles + 1, experience = experience + ?2, crystals_earned = crystals_earned + ?3,
              adventure_pending = adventure_pending + ?4, adventure_earned = ?5
            WHERE id = ?1 RETURNING battles
            """, row => row.Int(0), player, experience, crystals, steps, now);
        seasons.AddBattle(data, season, player, mmrChange, Rate(data, player, mmrChange, isEarned: true), hasFought: true, crystals, won);
        mailbox.SendForBattles(data, player, battles, now);
        if (won) dailyWins.Add(data, player, now);
        foreach (var buddy in characters.Select(character => character.Text("buddyFriendlyId")).Distinct().Where(buddy => content.Catalog.Find(buddy)?.ContentType == "Buddy"))
        {
            data.Run("INSERT INTO buddy_use (player, buddy, battles) VALUES (?1, ?2, 1) ON CONFLICT DO UPDATE SET battles = battles + 1", player, buddy);
            inventory.TrainBuddy(data, player, buddy, rules.BuddyExperience, won);
        }
        return new PlayerRewards(player, crystals > 0 ? inventory.Grant(data, player, [new Reward("Crystal", crystals)]) : []);
    }

    /// <summary>
    /// Who has left loses what he would have lost, and gets nothing for what he did until then. The same holds for who only stood there:
    /// a program could do that day and night.
    /// </summary>
    PlayerRewards Blame(Database data, Season season, string player, int mmrChange, Input outcome)
    {
        bool hadRivals = outcome.RecordLists("players").Any(side => side.All(other => other.Text("playerId") != player) && side.Any(static other => other.Text("playerId").Length > 0));
        if (mmrChange < 0) seasons.AddBattle(data, season, player, mmrChange, Rate(data, player, mmrChange, isEarned: hadRivals), hasFought: false, crystals: 0, won: false);
        return new PlayerRewards(player, []);
    }

    /// <summary>
    /// What somebody loses to bots without a fight makes his rivals no weaker, or he would leave matches to have gentle ones. Only with each match that raises
    /// his rating some of it is forgotten, until he meets those whom he belongs to.
    /// </summary>
    /// <param name="isEarned">He has fought, or people have won what he lost, and could win it again if he were as strong as before. So it counts also where his rating ends.</param>
    /// <returns>By how much the rating has really moved.</returns>
    double Rate(Database data, string player, int mmrChange, bool isEarned)
    {
        var rules = content.Economy.Battle.Rating;
        var (before, forfeited) = data.First("SELECT rating, forfeited FROM players WHERE id = ?1", static row => (row.Real(0), row.Real(1)), player);
        double wanted = before + mmrChange * rules.PerMmrChange, after = Math.Clamp(wanted, rules.Min, rules.Max);
        if (!isEarned) forfeited += before - after;
        else forfeited += mmrChange > 0 ? -rules.ForgottenPerMatch : wanted - after;
        data.Run("UPDATE players SET rating = ?2, forfeited = ?3 WHERE id = ?1", player, after, Math.Clamp(forfeited, 0, rules.Max - after));
        return after - before;
    }

    /// <summary>Bots have no id; who was not announced at the start gets nothing.</summary>
    static bool IsPlaying(Database data, string player, string[]? announced) =>
        (announced == null || announced.Contains(player)) && data.Any("SELECT 1 FROM players WHERE id = ?1 AND islander = 0 AND deleted = 0", player);

    static string IdOf(Input battle) => battle.Text("battleId") is { Length: > 0 and <= 100 } id ? id : throw ApiError.Invalid("A battle has an id of up to 100 characters.");
}
