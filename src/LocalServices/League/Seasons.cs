using System.Collections.Concurrent;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Mail;
using PawBrawl.LocalServices.Storage;
using PawBrawl.LocalServices.World;

namespace PawBrawl.LocalServices.League;

/// <summary>
/// The league's calendar and standings. One season follows the other without a gap; whoever looks first after an end closes it.
/// That takes no longer with many players: each gets his mail, and his points for the next season, when he himself comes back.
/// </summary>
sealed class Seasons(Economy economy, ServiceTexts texts, Mailbox mailbox, Islanders islanders)
{
    const string c_Columns = "counter, name, starts, ends, claim_starts, claim_ends, comments, ranks, leaderboard";

    /// <summary>Of each season comes one such mail, ever: it is what shows that somebody has been paid.</summary>
    const string c_MailSource = "Season ";

    /// <summary>Ended seasons in which the player ?1 has fought without having had his mail yet.</summary>
    const string c_Unpaid = $"""
        SELECT s.season FROM season_players s JOIN seasons e ON e.counter = s.season JOIN players p ON p.id = s.player
        WHERE s.player = ?1 AND s.battles > 0 AND e.closed = 1 AND p.islander = 0 AND NOT EXISTS (SELECT 1 FROM mails WHERE player = ?1 AND source = '{c_MailSource}' || s.season)
        """;

    static readonly TimeSpan s_FirstSeasonsAge = TimeSpan.FromDays(12);

    /// <summary>So many of the best are in the next season from its first moment: nobody who is away loses his place on the board.</summary>
    const int c_Best = 500;

    /// <summary>The running season. Only for use in a write: closes what has ended and opens the next.</summary>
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
                data.Run("UPDATE seasons SET closed = 1 WHERE counter = ?1", season.Counter);
                if (Next(data, season) is not { } next) Open(data, season.Ends, season);
                else EnterBest(data, next, season);
            }
        }
    }

    /// <summary>The running season, with this player in it, and what earlier ones have earned him in his mail. Only for use in a write.</summary>
    public Season Enter(Database data, string player, DateTimeOffset now)
    {
        var season = Advance(data, now);
        foreach (var ended in data.List($"SELECT {c_Columns} FROM seasons WHERE counter IN ({c_Unpaid})", Read, player)) Pay(data, ended, player, now);
        data.Run($"""
            INSERT INTO season_players (season, player, points, best_points) SELECT ?1, ?2, mine, MAX(mine, 0) FROM (SELECT COALESCE({PointsOf("?2")}, 0) AS mine) WHERE true
            ON CONFLICT DO NOTHING
            """, season.Counter, player);
        return season;
    }

    /// <summary>Whether <see cref="Enter"/> would change anything.</summary>
    public bool IsDue(Database data, string player, DateTimeOffset now) =>
        Current(data) is not { } season || season.Starts > now || season.Ends <= now || Islanders.AreDue(data, season, now)
        || !data.Any("SELECT 1 FROM season_players WHERE season = ?1 AND player = ?2", season.Counter, player) || data.Any(c_Unpaid, player);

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

    /// <summary>
    /// League points are what the rating is worth, and what was played for. Each fight adds to the latter, the less the more it is, until
    /// playing alone leads no higher. So nobody gains by keeping himself low for a while: what he wins on his way back he has lost before.
    /// </summary>
    /// <param name="season">He was in it before his rating moved: his first points there are what that was worth.</param>
    /// <param name="mmrChange">0 for a battle that was about nothing.</param>
    /// <param name="rated">By how much the rating has really moved; it has its limits.</param>
    /// <param name="hasFought">False for one who only loses by it.</param>
    public void AddBattle(Database data, Season season, string player, int mmrChange, double rated, bool hasFought, int crystals, bool won)
    {
        var points = economy.Battle.LeaguePoints;
        var (before, rating) = data.First("SELECT points, rating FROM season_players JOIN players ON id = player WHERE season = ?1 AND player = ?2", static row => (row.Int(0), row.Real(1)), season.Counter, player);
        int change = (int)(points.PerMmrChange * rated);
        if (hasFought && mmrChange != 0)
        {
            int playedFor = before + change - (int)(points.PerMmrChange * (rating - points.EvenRating));
            change += points.PerMmrChange * points.UsualMmrChange - season.BandOf(playedFor).LosingRankPoints;
            change = mmrChange > 0 ? Math.Max(change, 0) : Math.Min(change, 0);
        }
        // A beginner sees his first win. Others could sink for nothing where they have few points, and rise for many.
        int after = rating <= economy.Battle.Rating.Start ? Math.Max(Math.Min(before, 0), before + change) : before + change;
        data.Run("""
            UPDATE season_players SET points = ?3, best_points = MAX(best_points, ?3), crystals = crystals + ?4, battles = battles + 1, wins = wins + ?5
            WHERE season = ?1 AND player = ?2
            """, season.Counter, player, after, crystals, won);
    }

    /// <summary>Never less than 0; who has lost more wins it back first.</summary>
    public static int Points(Database data, Season season, string player) =>
        data.Count("SELECT MAX(points, 0) FROM season_players WHERE season = ?1 AND player = ?2", season.Counter, player);

    /// <summary>The player's place, counted from 0.</summary>
    public static int PlaceOf(Database data, Season season, string player) => data.Count("""
        SELECT (SELECT COUNT(*) FROM season_players WHERE season = ?1 AND points > mine)
             + (SELECT COUNT(*) FROM season_players WHERE season = ?1 AND points = mine AND player < ?2)
        FROM (SELECT points AS mine FROM season_players WHERE season = ?1 AND player = ?2)
        """, season.Counter, player);

    /// <summary>Of somebody who has not come back yet, the one he will have then.</summary>
    public RankDetails? CurrentRank(Database data, string player) => Current(data) is { } season
        ? data.First($"SELECT MAX({PointsOf("?1")}, 0)", row => row.IsNull(0) ? null : new RankDetails(season.BandOf(row.Int(0)).RankType, row.Int(0), NameOf(season.Counter)), player)
        : null;

    /// <summary>
    /// In SQL: a player's points in the running season. From each to the next everybody keeps what his rating is worth, and a share of what he has
    /// played for. It is reckoned as if he had left no match, and what that has cost is lost whole: who sinks so before the end of a season, and rises
    /// again after it, has gained nothing, and may have less than 0 meanwhile. None for who never took part.
    /// </summary>
    /// <param name="player">The column or value that names him.</param>
    public string PointsOf(string player) => FormattableString.Invariant($"""
        (SELECT CAST(ROUND(MAX(worth + (MAX(s.points + lost, 0) - worth) * pow({economy.League.StartPointsShare}, (SELECT MIN(counter) FROM seasons WHERE closed = 0) - s.season), 0) - lost) AS INTEGER)
         FROM season_players s, (SELECT MAX(rating + forfeited - {economy.Battle.LeaguePoints.EvenRating}, 0) * {economy.Battle.LeaguePoints.PerMmrChange} AS worth,
           forfeited * {economy.Battle.LeaguePoints.PerMmrChange} AS lost FROM players WHERE id = {player})
         WHERE s.player = {player} ORDER BY s.season DESC LIMIT 1)
        """);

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
            && data.First("SELECT MAX(points, 0) FROM season_players WHERE season = ?1 AND player = ?2 AND battles > 0", row => (int?)row.Int(0), previous.Counter, player) is { } points
            ? (previous, previous.BandOf(points))
            : null;

    public static IReadOnlyList<Reward> RewardsOfPlace(Season season, int place) =>
        season.Leaderboard.FirstOrDefault(reward => place >= reward.From && place <= reward.To)?.Rewards ?? [];

    void Open(Database data, DateTimeOffset starts, Season? previous)
    {
        var counter = (previous?.Counter ?? 0) + 1;
        var ends = starts.AddDays(economy.League.SeasonDays);
        var season = new Season(counter, starts, ends, ends, ends.AddDays(economy.League.ClaimDays), "", economy.League.Ranks, economy.League.Leaderboard);
        Insert(data, season);
        if (previous != null) EnterBest(data, season, previous);
    }

    /// <summary>The clock was ahead for a while and closed seasons that nobody played. The running one begins now, and what is set up after it follows.</summary>
    /// <param name="early">Its last part of a millisecond counts as a whole one: the season has begun then.</param>
    static void Recall(Database data, TimeSpan early) => data.Run("""
        UPDATE seasons SET starts = starts - ?1, ends = ends - ?1, claim_starts = claim_starts - ?1, claim_ends = claim_ends - ?1, islanders_moved = 0
        WHERE closed = 0
        """, (long)Math.Ceiling(early.TotalMilliseconds));

    /// <summary>Rewards can be claimed for as long as the season says, counted from now when he was away at its end.</summary>
    void Pay(Database data, Season season, string player, DateTimeOffset now)
    {
        var fromNow = now + (season.ClaimEnds - season.ClaimStarts);
        var (place, rank) = (PlaceOf(data, season, player) + 1, season.BandOf(Points(data, season, player)));
        mailbox.Send(data, player, $"{c_MailSource}{season.Counter}", MailText.Of("SeasonEnd") with
        {
            Title = ServiceTexts.With("Mail_SeasonEnd.Title", NameIn(season.Counter)),
            SubTitle = ServiceTexts.With("Mail_SeasonEnd.SubTitle", "@" + rank.RankType, place),
        }, [.. rank.Rewards, .. RewardsOfPlace(season, place)], season.Ends, fromNow > season.ClaimEnds ? fromNow : season.ClaimEnds);
    }

    void EnterBest(Database data, Season season, Season previous) => data.Run($"""
        INSERT INTO season_players (season, player, points, best_points)
        SELECT ?1, player, mine, MAX(mine, 0) FROM
          (SELECT player, {PointsOf("best.player")} AS mine FROM (SELECT player FROM season_players WHERE season = ?2 ORDER BY points DESC, player LIMIT {c_Best}) best)
        """, season.Counter, previous.Counter);

    /// <summary>In the language of whoever asks.</summary>
    public string NameOf(int counter) => texts.Say(NameIn(counter));

    string NameIn(int counter) => ServiceTexts.With("League_SeasonName", counter, "@Season_" + economy.League.SeasonNames[(counter - 1) % economy.League.SeasonNames.Length]);

    static Season? Next(Database data, Season season) => Read(data, "WHERE counter = ?1", season.Counter + 1);

    void Insert(Database data, Season season) => data.Run(
        $"INSERT INTO seasons ({c_Columns}) VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7, ?8, ?9)",
        season.Counter, NameOf(season.Counter), season.Starts, season.Ends, season.ClaimStarts, season.ClaimEnds, season.Comments,
        StoredJson.Write(season.Ranks), StoredJson.Write(season.Leaderboard));

    static Season? Read(Database data, string condition, params ReadOnlySpan<object?> values) => data.First($"SELECT {c_Columns} FROM seasons {condition}", Read, values);

    static Season Read(Row row) => new(
        row.Int(0), row.Time(2), row.Time(3), row.Time(4), row.Time(5), row.Text(6), Rules<RankBand>.Of(row.Text(7)), Rules<PlaceReward>.Of(row.Text(8)));

    /// <summary>Read once for all who look: every profile shows a rank, and seasons share their few texts.</summary>
    static class Rules<T>
    {
        static readonly ConcurrentDictionary<string, T[]> s_Known = [];

        public static T[] Of(string text) => s_Known.GetOrAdd(text, StoredJson.Read<T[]>);
    }
}
