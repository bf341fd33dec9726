using System.Collections.Concurrent;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Mail;
using PawBrawl.LocalServices.Storage;
using PawBrawl.LocalServices.World;

namespace PawBrawl.LocalServices.League;

/// <summary>The league's calendar and standings. One season follows the other without a gap; whoever looks first after an end closes it.</summary>
sealed class Seasons(LeagueEconomy rules, ServiceTexts texts, Mailbox mailbox, Islanders islanders)
{
    const string c_Columns = "counter, name, starts, ends, claim_starts, claim_ends, comments, ranks, leaderboard";
    static readonly TimeSpan s_FirstSeasonsAge = TimeSpan.FromDays(12);

    /// <summary>The running season. Only for use in a write: closes what has ended, pays its rewards by mail and opens the next.</summary>
    public Season Advance(Database data, DateTimeOffset now)
    {
        while (true)
        {
            var season = Current(data);
            if (season == null) Open(data, now.UtcDateTime.Date - s_FirstSeasonsAge, previous: null);
            else if (season.Starts > now) Recall(data, season.Starts - now);
            else if (season.Ends > now)
            {
                islanders.LiveOn(data, season, now);
                return season;
            }
            else
            {
                Close(data, season, now);
                if (Next(data, season) is not { } next) Open(data, season.Ends, season);
                else Enter(data, next, season);
            }
        }
    }

    /// <summary>Whether <see cref="Advance"/> would change anything.</summary>
    public bool IsDue(Database data, DateTimeOffset now) => Current(data) is not { } season || season.Starts > now || season.Ends <= now || Islanders.AreDue(data, season, now);

    /// <summary>A season that operators have set up; it begins at the end of the running one, which is moved to fit, and the time for its rewards with it.</summary>
    public Season Schedule(Database data, Season wanted, DateTimeOffset now)
    {
        var running = Advance(data, now);
        var season = wanted with { Counter = running.Counter + 1 };
        if (season.Starts <= now || season.Ends <= season.Starts || season.ClaimEnds <= season.Ends)
            throw Api.ApiError.Invalid("A season starts in the future, ends after its start and gives its rewards after its end.");
        if (Next(data, running) != null) throw Api.ApiError.Invalid("The next season is set up already.");
        data.Run("UPDATE seasons SET ends = ?2, claim_starts = claim_starts + ?2 - ends, claim_ends = claim_ends + ?2 - ends WHERE counter = ?1",
            running.Counter, season.Starts);
        Insert(data, season);
        return season;
    }

    /// <summary>The season that standings are counted in at the moment.</summary>
    public Season? Current(Database data) => Read(data, "WHERE closed = 0 ORDER BY counter LIMIT 1");

    public void Join(Database data, string player, DateTimeOffset now) =>
        data.Run("INSERT INTO season_players (season, player, points, best_points) VALUES (?1, ?2, 0, 0)", Advance(data, now).Counter, player);

    public void AddBattle(Database data, string player, int mmrChange, int crystals, bool won, DateTimeOffset now, LeaguePointsEconomy points)
    {
        var season = Advance(data, now);
        var before = Points(data, season, player);
        var change = mmrChange > 0 ? points.GainBase + points.GainPerMmrChange * mmrChange : -season.BandOf(before).LosingRankPoints;
        data.Run("""
            UPDATE season_players SET points = ?3, best_points = MAX(best_points, ?3), crystals = crystals + ?4, battles = battles + 1, wins = wins + ?5
            WHERE season = ?1 AND player = ?2
            """, season.Counter, player, Math.Max(0, before + change), crystals, won);
    }

    public static int Points(Database data, Season season, string player) =>
        data.Count("SELECT points FROM season_players WHERE season = ?1 AND player = ?2", season.Counter, player);

    /// <summary>The player's place, counted from 0.</summary>
    public static int PlaceOf(Database data, Season season, string player) => data.Count("""
        SELECT COUNT(*) FROM season_players s, (SELECT points AS mine FROM season_players WHERE season = ?1 AND player = ?2)
        WHERE season = ?1 AND (points > mine OR (points = mine AND player < ?2))
        """, season.Counter, player);

    public RankDetails? CurrentRank(Database data, string player) => Current(data) is { } season
        ? data.First("SELECT points FROM season_players WHERE season = ?1 AND player = ?2",
            row => new RankDetails(season.BandOf(row.Int(0)).RankType, row.Int(0), NameOf(season.Counter)), season.Counter, player)
        : null;

    public RankDetails? HighestRank(Database data, string player) => data.First("""
        SELECT p.best_points, s.counter, s.ranks FROM season_players p JOIN seasons s ON s.counter = p.season
        WHERE p.player = ?1 ORDER BY p.best_points DESC, s.counter DESC LIMIT 1
        """, row => new RankDetails(Season.BandOf(Rules<RankBand>.Of(row.Text(2)), row.Int(0)).RankType, row.Int(0), NameOf(row.Int(1))), player);

    public IReadOnlyList<SeasonStatistics> Statistics(Database data, string player) => data.List("""
        SELECT s.closed, s.counter, p.crystals, p.battles, p.wins FROM season_players p JOIN seasons s ON s.counter = p.season
        WHERE p.player = ?1 ORDER BY s.counter DESC
        """, row => new SeasonStatistics(!row.Flag(0), NameOf(row.Int(1)), row.Int(2), row.Int(2) / Math.Max(1, row.Int(3)), row.Int(3),
            row.Int(4) / (double)Math.Max(1, row.Int(3))), player);

    /// <summary>The season before, if the player took part in it.</summary>
    public static (Season Season, RankBand Rank)? Previous(Database data, Season season, string player) =>
        Read(data, "WHERE counter = ?1", season.Counter - 1) is { } previous
            && data.First("SELECT points FROM season_players WHERE season = ?1 AND player = ?2 AND battles > 0", row => (int?)row.Int(0), previous.Counter, player) is { } points
            ? (previous, previous.BandOf(points))
            : null;

    public static IReadOnlyList<Reward> RewardsOfPlace(Season season, int place) =>
        season.Leaderboard.FirstOrDefault(reward => place >= reward.From && place <= reward.To)?.Rewards ?? [];

    void Open(Database data, DateTimeOffset starts, Season? previous)
    {
        var counter = (previous?.Counter ?? 0) + 1;
        var ends = starts.AddDays(rules.SeasonDays);
        var season = new Season(counter, starts, ends, ends, ends.AddDays(rules.ClaimDays), "", rules.Ranks, rules.Leaderboard);
        Insert(data, season);
        if (previous != null) Enter(data, season, previous);
    }

    /// <summary>The clock was ahead for a while and closed seasons that nobody played. The running one begins now, and what is set up after it follows.</summary>
    static void Recall(Database data, TimeSpan early) => data.Run("""
        UPDATE seasons SET starts = starts - ?1, ends = ends - ?1, claim_starts = claim_starts - ?1, claim_ends = claim_ends - ?1, islanders_moved = 0
        WHERE closed = 0
        """, (long)early.TotalMilliseconds);

    /// <summary>Rewards can be claimed for as long as the season says, counted from now when it ended unseen.</summary>
    void Close(Database data, Season season, DateTimeOffset now)
    {
        var fromNow = now + (season.ClaimEnds - season.ClaimStarts);
        var claimEnds = fromNow > season.ClaimEnds ? fromNow : season.ClaimEnds;
        var standings = data.List("""
            SELECT s.player, s.points, s.battles > 0 AND p.islander = 0 FROM season_players s JOIN players p ON p.id = s.player
            WHERE s.season = ?1 ORDER BY s.points DESC, s.player
            """, row => (Player: row.Text(0), Points: row.Int(1), IsPaid: row.Flag(2)), season.Counter);
        foreach (var (index, entry) in standings.Index().Where(standing => standing.Item.IsPaid))
        {
            var rank = season.BandOf(entry.Points);
            mailbox.Send(data, entry.Player, $"Season {season.Counter}", MailText.Of("SeasonEnd") with
            {
                Title = ServiceTexts.With("Mail_SeasonEnd.Title", NameIn(season.Counter)),
                SubTitle = ServiceTexts.With("Mail_SeasonEnd.SubTitle", "@" + rank.RankType, index + 1),
            }, [.. rank.Rewards, .. RewardsOfPlace(season, index + 1)], season.Ends, claimEnds);
        }
        data.Run("UPDATE seasons SET closed = 1 WHERE counter = ?1", season.Counter);
    }

    /// <summary>Everybody takes a share of their points along.</summary>
    void Enter(Database data, Season season, Season previous) => data.Run("""
        INSERT INTO season_players (season, player, points, best_points)
        SELECT ?1, player, CAST(points * ?3 AS INTEGER), CAST(points * ?3 AS INTEGER) FROM season_players WHERE season = ?2
        """, season.Counter, previous.Counter, rules.StartPointsShare);

    /// <summary>In the language of whoever asks.</summary>
    public string NameOf(int counter) => texts.Say(NameIn(counter));

    string NameIn(int counter) => ServiceTexts.With("League_SeasonName", counter, "@Season_" + rules.SeasonNames[(counter - 1) % rules.SeasonNames.Length]);

    static Season? Next(Database data, Season season) => Read(data, "WHERE counter = ?1", season.Counter + 1);

    void Insert(Database data, Season season) => data.Run(
        $"INSERT INTO seasons ({c_Columns}) VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7, ?8, ?9)",
        season.Counter, NameOf(season.Counter), season.Starts, season.Ends, season.ClaimStarts, season.ClaimEnds, season.Comments,
        StoredJson.Write(season.Ranks), StoredJson.Write(season.Leaderboard));

    static Season? Read(Database data, string condition, params ReadOnlySpan<object?> values) => data.First($"SELECT {c_Columns} FROM seasons {condition}", row => new Season(
        row.Int(0), row.Time(2), row.Time(3), row.Time(4), row.Time(5), row.Text(6), Rules<RankBand>.Of(row.Text(7)), Rules<PlaceReward>.Of(row.Text(8))), values);

    /// <summary>Read once for all who look: every profile shows a rank, and seasons share their few texts.</summary>
    static class Rules<T>
    {
        static readonly ConcurrentDictionary<string, T[]> s_Known = [];

        public static T[] Of(string text) => s_Known.GetOrAdd(text, StoredJson.Read<T[]>);
    }
}
