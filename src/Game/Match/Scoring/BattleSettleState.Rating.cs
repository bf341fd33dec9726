using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Units;
using TeamScores = System.Collections.Generic.Dictionary<PawBrawl.Match.Rules.EPawBrawlTeam, System.Collections.Generic.Dictionary<PawBrawl.Match.Units.VoduzNetworker, PawBrawl.Match.Fighters.PTScoreRank>>;

namespace PawBrawl.Match.Scoring;

/// <summary>
/// What a match changes of each player's rating, by the sheet BattleSettle. Among equals it is nothing, whether they are people or bots. People could agree
/// on how a match ends, so they share places, and where most are people they gain nothing together.
/// </summary>
public sealed partial class BattleSettleState
{
    /// <summary>Shares of grade B: nobody gains by being better than rivals who are worse than that.</summary>
    const int c_UsualAllocation = 6;

    /// <summary>Points of rating by which a player may be better than those whom he meets, and from where on to beat them is worth nothing.</summary>
    const float c_Ahead = 20, c_FarAhead = 50;

    /// <param name="hasGivenUp">All players have left. Each has lost then, however it stood: the last one could otherwise go whenever he is not behind.</param>
    public static float GetPlayerRewardMMR(VoduzNetworker player, TeamScores scores, PTScoreRank score, bool hasGivenUp = false)
    {
        VoduzNetworker[] avatars = [.. scores.Values.SelectMany(static team => team.Keys)], people = Array.FindAll(avatars, IsPerson);
        float change = GetChange(player, score, scores, hasGivenUp);
        if (2 * people.Length > avatars.Length && !hasGivenUp) change -= people.Average(other => GetChange(other, scores[other.Team][other], scores, hasGivenUp));
        if (c_DebugMMRReward && BattleSettleRSD.Instance is { } sheet)
        {
            bool isFFA = IsFFA(scores);
            TQLog.Info(FormattableString.Invariant($"{player.ShownName} MMR \n\n{(isFFA ? "MODE CALCUL FFA\n" : "MODE CALCUL TEAM\n")}BaseMMR={(isFFA ? sheet.FFABaseMMR : sheet.TeamBaseMMR)}\nMMRStep={sheet.FFAMMRStep}\nMMRFactor={(isFFA ? sheet.FFAMMRScoreFactor : sheet.TeamMMRScoreFactor)}\nPTScore={score.Score}\nAllocation={score.Allocation}\nPlacing={GetPlacing(player, scores)}\n\nMMR= {change}"));
        }
        return change;
    }

    /// <summary>What counts of it, in whole points. A part of one is a whole one now and then: if it were cut off, people could share what they lose until it is nothing.</summary>
    static int GetRatingChange(VoduzNetworker player, TeamScores scores, PTScoreRank score, bool hasGivenUp)
    {
        float change = GetPlayerRewardMMR(player, scores, score, hasGivenUp);
        return (int)MathF.Floor(change * GetWorth(player, scores, isLoss: change < 0) + Random.Shared.NextSingle());
    }

    /// <summary>By place or victory, and by how much the grade is better than the rivals'.</summary>
    static float GetChange(VoduzNetworker player, PTScoreRank score, TeamScores scores, bool hasGivenUp)
    {
        var sheet = BattleSettleRSD.Instance!;
        float lead = score.Allocation - Math.Max(c_UsualAllocation, RivalsOf(player, scores).Select(static rival => (float)rival.Value.Allocation).DefaultIfEmpty().Average());
        if (IsFFA(scores))
        {
            float placing = hasGivenUp ? scores.Count : GetPlacing(player, scores);
            return sheet.FFABaseMMR + sheet.FFAMMRStep * (scores.Count * 0.5f - placing + 1) + sheet.FFAMMRScoreFactor * lead;
        }
        float byGrade = sheet.TeamMMRScoreFactor * lead;
        if (player.Team == LeadingTeam && !hasGivenUp) return Math.Max(sheet.TeamWinMin, sheet.TeamBaseMMR + byGrade);
        bool isDraw = LeadingTeam == EPawBrawlTeam.None && !hasGivenUp;
        return isDraw ? 0 : Math.Min(sheet.TeamLoseMin, byGrade - sheet.TeamBaseMMR);
    }

    /// <summary>1 for the first, 1.5 for each of two people who share that place.</summary>
    static float GetPlacing(VoduzNetworker player, TeamScores scores) => 1 + scores.Values.SelectMany(static side => side.Keys)
        .Sum(other => other.CrystalCount > player.CrystalCount ? 1 : other.CrystalCount == player.CrystalCount && other != player && IsPerson(other) ? 0.5f : 0);

    static bool IsFFA(TeamScores scores) => scores.Values.All(static side => side.Count == 1);

    static bool IsPerson(VoduzNetworker avatar) => avatar.NetworkPlayerStatus.Live() is { IsBot: false } or { HasLeft: true };

    static IEnumerable<KeyValuePair<VoduzNetworker, PTScoreRank>> RivalsOf(VoduzNetworker player, TeamScores scores) =>
        scores.Where(side => side.Key != player.Team).SelectMany(static side => side.Value);

    /// <summary>
    /// How much of the rating's change counts: less for whoever is far better than his rivals, or nothing. They are chosen to be as good as his whole
    /// side, so beside beginners, or friends who keep themselves low, a program could go to the top. Nor does he sink by such people: strong ones
    /// could bring him down from accounts that look weak. Bots are what they look, so a defeat by them counts in full.
    /// </summary>
    static float GetWorth(VoduzNetworker player, TeamScores scores, bool isLoss)
    {
        if (player.NetworkPlayerStatus.Live() is not { IsBeginner: false } seat) return 1;
        var rivals = RivalsOf(player, scores).Select(static rival => rival.Key.NetworkPlayerStatus.Live()).OfType<NetworkPlayerStatus>().ToList();
        if (rivals.Count == 0 || isLoss && rivals.TrueForAll(static rival => rival is { IsBot: true, HasLeft: false })) return 1;
        return Math.Clamp((c_FarAhead - seat.Rating + rivals.Average(static rival => rival.Rating)) / (c_FarAhead - c_Ahead), 0, 1);
    }
}
