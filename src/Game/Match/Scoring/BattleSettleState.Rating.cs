using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using TeamScores = System.Collections.Generic.Dictionary<PawBrawl.Match.Rules.EPawBrawlTeam, System.Collections.Generic.Dictionary<PawBrawl.Match.Units.VoduzNetworker, PawBrawl.Match.Fighters.PTScoreRank>>;

namespace PawBrawl.Match.Scoring;

/// <summary>What a match changes of each player's rating. The sheet BattleSettle has the numbers.</summary>
public sealed partial class BattleSettleState
{
    /// <summary>Shares of grade B, which changes no rating.</summary>
    const int c_UsualAllocation = 6;

    /// <summary>Points of rating that a match brings on the average to somebody who is as good as the bots in it.</summary>
    const int c_UsualGain = 2;

    /// <summary>How much of what somebody has lost by leaving comes back with a match that raises his rating. As the services have it.</summary>
    const float c_BackPerMatch = 1;

    /// <summary>Rating of a beginner, for whom that holds among people too, and from which on they rise only by each other's losses: bots get better with whom they meet, friends do not.</summary>
    const float c_Low = -40, c_High = 20;

    /// <summary>Points of rating by which a player may be better than those whom he meets, and from where on to beat them is worth nothing.</summary>
    const float c_Ahead = 20, c_FarAhead = 50;

    /// <param name="hasGivenUp">All players have left. Each has lost then, however it stood: the last one could otherwise go whenever he is not behind.</param>
    public static float GetPlayerRewardMMR(VoduzNetworker player, TeamScores scores, PTScoreRank score, bool hasGivenUp = false)
    {
        var sheet = BattleSettleRSD.Instance!;
        bool isFFA = IsFFA(scores);
        float change = GetChange(player, scores, score, hasGivenUp);
        if (c_DebugMMRReward)
            TQLog.Info(FormattableString.Invariant($"{player.ShownName} MMR \n\n{(isFFA ? "MODE CALCUL FFA\n" : "MODE CALCUL TEAM\n")}BaseMMR={(isFFA ? sheet.FFABaseMMR : sheet.TeamBaseMMR)}\nMMRStep={sheet.FFAMMRStep}\nMMRFactor={(isFFA ? sheet.FFAMMRScoreFactor : sheet.TeamMMRScoreFactor)}\nPTScore={score.Score}\nAllocation={score.Allocation}\nPlacing={GetPlacing(player, scores, hasGivenUp)}\n\nMMR= {change}"));
        return change;
    }

    /// <summary>What counts of that, in whole points: never more than it is, or people could share what they lose until it is nothing.</summary>
    static int GetRatingChange(VoduzNetworker player, TeamScores scores, PTScoreRank score, bool hasGivenUp)
    {
        float change = Weigh(GetPlayerRewardMMR(player, scores, score, hasGivenUp), player, scores, hasGivenUp);
        return (int)MathF.Floor(change > 0 ? change * GetPartOfGains(scores) : change);
    }

    /// <summary>
    /// People could agree on how a match ends. So where they would gain more together than usual, all gains are lessened alike: nobody gets farther by
    /// that than alone. Losses stay as they are. Who is far weaker brings the others nothing: he may have nothing left to lose. What comes back to
    /// somebody is a gain too.
    /// </summary>
    static float GetPartOfGains(TeamScores scores)
    {
        var avatars = AvatarsOf(scores);
        var people = avatars.FindAll(static avatar => avatar.NetworkPlayerStatus.Live() is { IsBot: false } or { HasLeft: true });
        bool areRivals = people.Exists(person => person.Team != people[0].Team);
        float gains = 0, most = c_UsualGain * (avatars.Count - people.Count);
        foreach (var person in people)
        {
            float change = Weigh(GetChange(person, scores, scores[person.Team][person], hasGivenUp: false), person, scores);
            gains += Math.Max(change, 0);
            if (change > 0) most -= Math.Min(person.NetworkPlayerStatus!.Forfeited, c_BackPerMatch);
            most += GetWorth(-GetLead(person, scores)) * (Math.Max(-MathF.Floor(change), 0) + c_UsualGain * (areRivals ? GetPartOfUsualGain(person) : 1));
        }
        return gains > most ? Math.Max(most, 0) / gains : 1;
    }

    /// <summary>Of somebody who fights people. For as long as he was away a bot has fought, with whom nobody can agree.</summary>
    static float GetPartOfUsualGain(VoduzNetworker person)
    {
        float away = (person.PerformanceTracker?.Get(EPTStat.DurationAFK) ?? 0) / (NetworkTimer.Instance.Live()?.Length ?? 1);
        return Math.Clamp(Math.Max(away, (c_High - person.NetworkPlayerStatus!.Rating) / (c_High - c_Low)), 0, 1);
    }

    /// <summary>By place or victory, and by grade.</summary>
    static float GetChange(VoduzNetworker player, TeamScores scores, PTScoreRank score, bool hasGivenUp)
    {
        var sheet = BattleSettleRSD.Instance!;
        int better = score.Allocation - c_UsualAllocation;
        if (IsFFA(scores)) return sheet.FFABaseMMR + sheet.FFAMMRStep * (scores.Count * 0.5f - GetPlacing(player, scores, hasGivenUp) + 1) + sheet.FFAMMRScoreFactor * better;
        if (player.Team == LeadingTeam && !hasGivenUp) return Math.Max(sheet.TeamWinMin, sheet.TeamBaseMMR + sheet.TeamMMRScoreFactor * better);
        bool isDraw = LeadingTeam == EPawBrawlTeam.None && !hasGivenUp;
        return isDraw ? 0 : Math.Min(sheet.TeamLoseMin, sheet.TeamMMRScoreFactor * better - sheet.TeamBaseMMR);
    }

    static bool IsFFA(TeamScores scores) => scores.Values.All(static side => side.Count == 1);

    static int GetPlacing(VoduzNetworker player, TeamScores scores, bool hasGivenUp) =>
        hasGivenUp ? AvatarsOf(scores).Count : 1 + AvatarsOf(scores).Count(other => other.CrystalCount > player.CrystalCount);

    static List<VoduzNetworker> AvatarsOf(TeamScores scores) => [.. scores.Values.SelectMany(static side => side.Keys)];

    /// <summary>
    /// How much of a change counts: less for whoever is far better than his rivals, or nothing. They are chosen to be as good as his whole
    /// side, so beside beginners, or friends who keep themselves low, a program could go to the top. Nor does he sink by such people: strong ones
    /// could bring him down from accounts that look weak. Bots are what they look, so a defeat by them counts in full. Who has left gains nothing.
    /// Equals share the places that they have together: who agree to fight for nothing would all be the first.
    /// </summary>
    static float Weigh(float change, VoduzNetworker player, TeamScores scores, bool hasGivenUp = false)
    {
        if (IsFFA(scores) && !hasGivenUp) change -= BattleSettleRSD.Instance!.FFAMMRStep / 2 * AvatarsOf(scores).Count(other => other != player && other.CrystalCount == player.CrystalCount);
        if (player.NetworkPlayerStatus.Live() is not { } seat) return change;
        if (seat.HasLeft) change = Math.Min(change, 0);
        if (seat.IsBeginner) return change;
        // A defeat by bots alone.
        if (change < 0 && GetRivals(player, scores).TrueForAll(static rival => rival is { IsBot: true, HasLeft: false })) return change;
        return change * GetWorth(GetLead(player, scores));
    }

    static float GetWorth(float lead) => Math.Clamp((c_FarAhead - lead) / (c_FarAhead - c_Ahead), 0, 1);

    /// <summary>Points of rating by which a player is better than his rivals.</summary>
    static float GetLead(VoduzNetworker player, TeamScores scores) =>
        player.NetworkPlayerStatus.Live() is { } seat && GetRivals(player, scores) is { Count: > 0 } rivals ? seat.Rating - rivals.Average(static rival => rival.Rating) : 0;

    static List<NetworkPlayerStatus> GetRivals(VoduzNetworker player, TeamScores scores) =>
        [.. scores.Where(side => side.Key != player.Team).SelectMany(static side => side.Value.Keys).Select(static rival => rival.NetworkPlayerStatus.Live()).OfType<NetworkPlayerStatus>()];
}
