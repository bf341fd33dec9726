using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Units;
using TeamScores = System.Collections.Generic.Dictionary<PawBrawl.Match.Rules.EPawBrawlTeam, System.Collections.Generic.Dictionary<PawBrawl.Match.Units.VoduzNetworker, PawBrawl.Match.Fighters.PTScoreRank>>;

namespace PawBrawl.Match.Scoring;

/// <summary>
/// What a match changes of each player's rating, by the sheet BattleSettle. Among equals it is nothing on the average, whether they are people or bots.
/// People could agree on how a match ends, so they gain no more from each other than they lose.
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
        var sheet = BattleSettleRSD.Instance!;
        bool isFFA = scores.Values.All(static side => side.Count == 1);
        var (placing, places) = GetPlacing(player, scores);
        if (hasGivenUp) placing = places;
        float change = isFFA ? sheet.FFABaseMMR + sheet.FFAMMRStep * (places * 0.5f - placing + 1) + sheet.FFAMMRScoreFactor * GetLead(player, score, scores)
            : GetTeamChange(player, score, scores, hasGivenUp);
        if (!isFFA && change > 0) change *= GetPartThatIsLost(player, scores);
        if (c_DebugMMRReward)
            TQLog.Info(FormattableString.Invariant($"{player.ShownName} MMR \n\n{(isFFA ? "MODE CALCUL FFA\n" : "MODE CALCUL TEAM\n")}BaseMMR={(isFFA ? sheet.FFABaseMMR : sheet.TeamBaseMMR)}\nMMRStep={sheet.FFAMMRStep}\nMMRFactor={(isFFA ? sheet.FFAMMRScoreFactor : sheet.TeamMMRScoreFactor)}\nPTScore={score.Score}\nAllocation={score.Allocation}\nPlacing={placing}\n\nMMR= {change}"));
        return change;
    }

    /// <summary>What counts of it, in whole points. A part of one is a whole one now and then: if it were cut off, people could share what they lose until it is nothing.</summary>
    static int GetRatingChange(VoduzNetworker player, TeamScores scores, PTScoreRank score, bool hasGivenUp)
    {
        float change = GetPlayerRewardMMR(player, scores, score, hasGivenUp);
        return (int)MathF.Floor(change * GetWorth(player, scores, isLoss: change < 0) + Random.Shared.NextSingle());
    }

    /// <summary>1 for the first, 1.5 for each of two people who share that place. Where most are people, bots have none.</summary>
    static (float Placing, int Places) GetPlacing(VoduzNetworker player, TeamScores scores)
    {
        VoduzNetworker[] avatars = [.. scores.Values.SelectMany(static side => side.Keys)], people = Array.FindAll(avatars, IsPerson);
        var placed = 2 * people.Length > avatars.Length ? people : avatars;
        float equals = people.Count(other => other != player && other.CrystalCount == player.CrystalCount);
        return (1 + placed.Count(other => other.CrystalCount > player.CrystalCount) + equals / 2, placed.Length);
    }

    /// <summary>Shares by which the grade is better than the rivals': than that of the people among them, if there are any.</summary>
    static float GetLead(VoduzNetworker player, PTScoreRank score, TeamScores scores)
    {
        var rivals = RivalsOf(player, scores);
        if (rivals.Exists(IsPerson)) rivals.RemoveAll(static rival => !IsPerson(rival));
        return score.Allocation - Math.Max(c_UsualAllocation, rivals.Select(rival => (float)scores[rival.Team][rival].Allocation).DefaultIfEmpty().Average());
    }

    static float GetTeamChange(VoduzNetworker player, PTScoreRank score, TeamScores scores, bool hasGivenUp)
    {
        var sheet = BattleSettleRSD.Instance!;
        float byGrade = sheet.TeamMMRScoreFactor * GetLead(player, score, scores);
        if (player.Team == LeadingTeam && !hasGivenUp) return Math.Max(sheet.TeamWinMin, sheet.TeamBaseMMR + byGrade);
        bool isDraw = LeadingTeam == EPawBrawlTeam.None && !hasGivenUp;
        return isDraw ? 0 : Math.Min(sheet.TeamLoseMin, byGrade - sheet.TeamBaseMMR);
    }

    /// <summary>Of a victory over people: less than 1 when they lose less than the winners would gain, as everybody gains or loses something.</summary>
    static float GetPartThatIsLost(VoduzNetworker player, TeamScores scores)
    {
        var losers = RivalsOf(player, scores).FindAll(IsPerson);
        if (losers.Count == 0) return 1;
        float gain = scores[player.Team].Keys.Where(mate => mate == player || IsPerson(mate)).Average(Change);
        return Math.Min(1, -losers.Average(Change) / gain);

        float Change(VoduzNetworker avatar) => GetTeamChange(avatar, scores[avatar.Team][avatar], scores, hasGivenUp: false);
    }

    static bool IsPerson(VoduzNetworker avatar) => avatar.NetworkPlayerStatus.Live() is { IsBot: false } or { HasLeft: true };

    static List<VoduzNetworker> RivalsOf(VoduzNetworker player, TeamScores scores) => [.. scores.Where(side => side.Key != player.Team).SelectMany(static side => side.Value.Keys)];

    /// <summary>
    /// How much of the rating's change counts: less for whoever is far better than his rivals, or nothing. They are chosen to be as good as his whole
    /// side, so beside beginners, or friends who keep themselves low, a program could go to the top. Nor does he sink by such people: strong ones
    /// could bring him down from accounts that look weak. Bots are what they look, so a defeat by them counts in full.
    /// </summary>
    static float GetWorth(VoduzNetworker player, TeamScores scores, bool isLoss)
    {
        if (player.NetworkPlayerStatus.Live() is not { IsBeginner: false } seat) return 1;
        var rivals = RivalsOf(player, scores).Select(static rival => rival.NetworkPlayerStatus.Live()).OfType<NetworkPlayerStatus>().ToList();
        if (rivals.Count == 0 || isLoss && rivals.TrueForAll(static rival => rival is { IsBot: true, HasLeft: false })) return 1;
        return Math.Clamp((c_FarAhead - seat.Rating + rivals.Average(static rival => rival.Rating)) / (c_FarAhead - c_Ahead), 0, 1);
    }
}
