using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Units;
using TeamScores = System.Collections.Generic.Dictionary<PawBrawl.Match.Rules.EPawBrawlTeam, System.Collections.Generic.Dictionary<PawBrawl.Match.Units.VoduzNetworker, PawBrawl.Match.Fighters.PTScoreRank>>;

namespace PawBrawl.Match.Scoring;

/// <summary>
/// What a match changes of each player's rating, by the sheet BattleSettle. People could agree on how it ends, so what one of them gains another one
/// loses: equals share their places, where most are people bots have none, and a grade counts for as much as it is better than the rivals'.
/// </summary>
public sealed partial class BattleSettleState
{
    /// <summary>Shares of grade B, which changes no rating.</summary>
    const int c_UsualAllocation = 6;

    /// <summary>Points of rating by which a player may be better than those whom he meets, and from where on to beat them is worth nothing.</summary>
    const float c_Ahead = 20, c_FarAhead = 50;

    /// <summary>What counts of it, in whole points.</summary>
    static int GetRatingChange(VoduzNetworker player, TeamScores scores, PTScoreRank score, bool hasGivenUp)
    {
        int change = (int)GetPlayerRewardMMR(player, scores, score, hasGivenUp);
        return (int)(change * GetWorth(player, scores, isLoss: change < 0));
    }

    /// <param name="hasGivenUp">All players have left. Each has lost then, however it stood: the last one could otherwise go whenever he is not behind.</param>
    public static float GetPlayerRewardMMR(VoduzNetworker player, TeamScores scores, PTScoreRank score, bool hasGivenUp = false)
    {
        var sheet = BattleSettleRSD.Instance!;
        VoduzNetworker[] avatars = [.. scores.Values.SelectMany(static team => team.Keys)], people = Array.FindAll(avatars, IsPerson);
        var placed = 2 * people.Length > avatars.Length ? people : avatars;
        float placing = hasGivenUp ? placed.Length : GetPlacing(player, placed, people);
        bool isFFA = avatars.Length == scores.Count;
        float byGrade = (isFFA ? sheet.FFAMMRScoreFactor : sheet.TeamMMRScoreFactor) * (score.Allocation - GetAllocationToBeat(player, people, scores));
        float change = isFFA ? sheet.FFABaseMMR + sheet.FFAMMRStep * (placed.Length * 0.5f - placing + 1) + byGrade : GetTeamChange(player, byGrade, hasGivenUp);
        if (c_DebugMMRReward)
            TQLog.Info(FormattableString.Invariant($"{player.ShownName} MMR \n\n{(isFFA ? "MODE CALCUL FFA\n" : "MODE CALCUL TEAM\n")}BaseMMR={(isFFA ? sheet.FFABaseMMR : sheet.TeamBaseMMR)}\nMMRStep={sheet.FFAMMRStep}\nMMRFactor={(isFFA ? sheet.FFAMMRScoreFactor : sheet.TeamMMRScoreFactor)}\nPTScore={score.Score}\nAllocation={score.Allocation}\nPlacing={placing}\n\nMMR= {change}"));
        return change;
    }

    static bool IsPerson(VoduzNetworker avatar) => avatar.NetworkPlayerStatus.Live() is { IsBot: false } or { HasLeft: true };

    /// <summary>1 for the first, 1.5 for each of two who share that place.</summary>
    static float GetPlacing(VoduzNetworker player, VoduzNetworker[] placed, VoduzNetworker[] people) =>
        1 + placed.Count(other => other.CrystalCount > player.CrystalCount) + people.Count(other => other != player && other.CrystalCount == player.CrystalCount) / 2f;

    /// <summary>The average of the people on other sides, and at least the usual.</summary>
    static float GetAllocationToBeat(VoduzNetworker player, VoduzNetworker[] people, TeamScores scores) =>
        Math.Max(c_UsualAllocation, people.Where(other => other.Team != player.Team).Select(other => (float)scores[other.Team][other].Allocation).DefaultIfEmpty().Average());

    static float GetTeamChange(VoduzNetworker player, float byGrade, bool hasGivenUp)
    {
        var sheet = BattleSettleRSD.Instance!;
        if (!hasGivenUp && LeadingTeam == EPawBrawlTeam.None) return 0;
        return !hasGivenUp && LeadingTeam == player.Team ? Math.Max(sheet.TeamWinMin, sheet.TeamBaseMMR + byGrade) : Math.Min(sheet.TeamLoseMin, byGrade - sheet.TeamBaseMMR);
    }

    /// <summary>
    /// How much of the rating's change counts: less for whoever is far better than his rivals, or nothing. They are chosen to be as good as his whole
    /// side, so beside beginners, or friends who keep themselves low, a program could go to the top. Nor does he sink by such people: strong ones
    /// could bring him down from accounts that look weak. Bots are what they look, so a defeat by them counts in full.
    /// </summary>
    static float GetWorth(VoduzNetworker player, TeamScores scores, bool isLoss)
    {
        if (player.NetworkPlayerStatus.Live() is not { IsBeginner: false } seat) return 1;
        var rivals = scores.Where(side => side.Key != player.Team).SelectMany(static side => side.Value.Keys).Select(static rival => rival.NetworkPlayerStatus.Live()).OfType<NetworkPlayerStatus>().ToList();
        if (rivals.Count == 0 || isLoss && rivals.TrueForAll(static rival => rival is { IsBot: true, HasLeft: false })) return 1;
        return Math.Clamp((c_FarAhead - seat.Rating + rivals.Average(static rival => rival.Rating)) / (c_FarAhead - c_Ahead), 0, 1);
    }
}
