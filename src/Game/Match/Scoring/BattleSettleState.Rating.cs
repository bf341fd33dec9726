using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Units;
using TeamScores = System.Collections.Generic.Dictionary<PawBrawl.Match.Rules.EPawBrawlTeam, System.Collections.Generic.Dictionary<PawBrawl.Match.Units.VoduzNetworker, PawBrawl.Match.Fighters.PTScoreRank>>;

namespace PawBrawl.Match.Scoring;

/// <summary>What a match changes of each player's rating. The sheet BattleSettle has the numbers.</summary>
public sealed partial class BattleSettleState
{
    /// <summary>Shares of grade B, which changes no rating.</summary>
    const int c_UsualAllocation = 6;

    /// <summary>Points of rating that somebody gains by a match on the average who is as good as the bots in it.</summary>
    const int c_UsualGain = 2;

    /// <summary>Among people that holds for beginners, who have this rating, and less the better the best of them is, from here on not at all: bots get better with whom they meet, friends do not.</summary>
    const float c_Low = -40, c_High = -20;

    /// <summary>Nobody has less, as the services count.</summary>
    const float c_Lowest = -50;

    /// <summary>Points of rating between two fighters from which on it counts less which of them is better, and from which on not at all.</summary>
    const float c_Apart = 20, c_FarApart = 50;

    public static float GetPlayerRewardMMR(VoduzNetworker player, TeamScores scores, PTScoreRank score)
    {
        var sheet = BattleSettleRSD.Instance!;
        bool isFFA = IsFFA(scores);
        float change = GetChange(player, scores, score);
        if (c_DebugMMRReward)
            TQLog.Info(FormattableString.Invariant($"{player.ShownName} MMR \n\n{(isFFA ? "MODE CALCUL FFA\n" : "MODE CALCUL TEAM\n")}BaseMMR={(isFFA ? sheet.FFABaseMMR : sheet.TeamBaseMMR)}\nMMRStep={sheet.FFAMMRStep}\nMMRFactor={(isFFA ? sheet.FFAMMRScoreFactor : sheet.TeamMMRScoreFactor)}\nPTScore={score.Score}\nAllocation={score.Allocation}\nPlacing={GetPlacing(player, scores)}\n\nMMR= {change}"));
        return change;
    }

    /// <summary>By place or victory, and by grade.</summary>
    static float GetChange(VoduzNetworker player, TeamScores scores, PTScoreRank score)
    {
        var sheet = BattleSettleRSD.Instance!;
        int better = score.Allocation - c_UsualAllocation;
        if (IsFFA(scores)) return sheet.FFABaseMMR + sheet.FFAMMRStep * (scores.Count * 0.5f - GetPlacing(player, scores) + 1) + sheet.FFAMMRScoreFactor * better;
        if (LeadingTeam == EPawBrawlTeam.None) return 0;
        return player.Team == LeadingTeam ? Math.Max(sheet.TeamWinMin, sheet.TeamBaseMMR + sheet.TeamMMRScoreFactor * better) : Math.Min(sheet.TeamLoseMin, sheet.TeamMMRScoreFactor * better - sheet.TeamBaseMMR);
    }

    static bool IsFFA(TeamScores scores) => scores.Values.All(static side => side.Count == 1);

    static int GetPlacing(VoduzNetworker player, TeamScores scores) => 1 + AvatarsOf(scores).Count(other => other.CrystalCount > player.CrystalCount);

    static List<VoduzNetworker> AvatarsOf(TeamScores scores) => [.. scores.Values.SelectMany(static side => side.Keys)];

    /// <summary>What counts of that, in whole points. People could agree on how a match ends, so what one of them wins from another, that one loses.</summary>
    /// <param name="hasGivenUp">All players have left. Each has lost then, however it stood: the last one could otherwise go whenever he is not behind.</param>
    static int GetRatingChange(VoduzNetworker player, TeamScores scores, PTScoreRank score, bool hasGivenUp)
    {
        const float rounding = 0.001f;
        var (fromPeople, besides) = Split(GetPlayerRewardMMR(player, scores, score), player, scores, hasGivenUp);
        int change = (int)MathF.Floor(fromPeople + (besides > 0 ? besides * GetPartOfGains(scores) : besides) + rounding);
        // Newcomers have little to lose, so a victory over them may be worth less than a bad grade costs. Among them it is worth something all the same.
        bool hasWonAmongLow = player.Team == LeadingTeam && !hasGivenUp && AvatarsOf(scores).FindAll(IsPerson).TrueForAll(static person => person.NetworkPlayerStatus!.Rating < c_High);
        return hasWonAmongLow ? Math.Max(change, 1) : change;
    }

    /// <summary>
    /// A match is a duel with each rival: it counts less the farther the two are apart, for both. Otherwise beside beginners, or friends who keep
    /// themselves low, a program could go to the top, and strong ones could bring others down from accounts that look weak.
    /// </summary>
    /// <returns>What he has won from people or lost to them; and what comes of bots and of his grade.</returns>
    static (float FromPeople, float Besides) Split(float change, VoduzNetworker player, TeamScores scores, bool hasGivenUp = false)
    {
        var (sheet, isFFA) = (BattleSettleRSD.Instance!, IsFFA(scores));
        var rivals = scores.Where(side => side.Key != player.Team).SelectMany(static side => side.Value.Keys).ToList();
        if (rivals.Count == 0) return (0, change);
        bool hasLost = change < 0;
        float each = isFFA ? sheet.FFAMMRStep / 2 : sheet.TeamBaseMMR / rivals.Count, fromPeople = 0, besides = 0;
        foreach (var rival in rivals)
        {
            int outcome = isFFA ? Math.Sign(player.CrystalCount - rival.CrystalCount) : LeadingTeam == EPawBrawlTeam.None ? 0 : player.Team == LeadingTeam ? 1 : -1;
            // What is left in the end is for his grade. By place, equals have all won.
            change -= each * (isFFA && outcome == 0 ? 1 : outcome);
            if (hasGivenUp) outcome = -1;
            float points = each * outcome * GetWorth(player, rival, isLoss: outcome < 0);
            if (IsPerson(rival)) fromPeople += points * GetStake(outcome < 0 ? player : rival);
            else besides += points;
        }
        return (fromPeople, besides + change * rivals.Average(rival => GetWorth(player, rival, hasLost)));
    }

    /// <summary>
    /// People could also let each other shine, or hunt the bots together. So all of them gain no more by grades and bots than is usual; where it would be
    /// more, each gets less of it.
    /// </summary>
    static float GetPartOfGains(TeamScores scores)
    {
        var avatars = AvatarsOf(scores);
        var people = avatars.FindAll(IsPerson);
        float part = people.Exists(person => person.Team != people[0].Team) ? Math.Clamp((c_High - people.Max(static person => person.NetworkPlayerStatus!.Rating)) / (c_High - c_Low), 0, 1) : 1;
        float usual = c_UsualGain * (avatars.Count - people.Count + part * people.Count);
        float gains = 0, most = usual;
        foreach (var person in people)
        {
            float besides = Split(GetChange(person, scores, scores[person.Team][person]), person, scores).Besides;
            if (besides > 0) gains += besides;
            else most -= besides * GetStake(person);
        }
        return gains > most ? most / gains : 1;
    }

    /// <summary>How much it counts who of two is better. To beat bots is all that a beginner can do, and a defeat by them counts in full: they are what they look.</summary>
    static float GetWorth(VoduzNetworker player, VoduzNetworker rival, bool isLoss)
    {
        if (player.NetworkPlayerStatus.Live() is not { } seat || rival.NetworkPlayerStatus.Live() is not { } other) return 1;
        float ahead = seat.Rating - other.Rating;
        if (IsPerson(rival)) ahead = Math.Abs(ahead);
        else if (isLoss || seat.IsBeginner) return 1;
        return Math.Clamp((c_FarApart - ahead) / (c_FarApart - c_Apart), 0, 1);
    }

    /// <summary>How much of what he would lose to people somebody has: near the lowest rating less and less, and nobody wins what another does not lose.</summary>
    static float GetStake(VoduzNetworker loser) =>
        loser.NetworkPlayerStatus.Live() is { } seat ? Math.Clamp((seat.Rating - c_Lowest) / (c_Low - c_Lowest), 0, 1) : 1;

    /// <summary>Also one who has left: the bot that goes on for him is as good.</summary>
    static bool IsPerson(VoduzNetworker avatar) => avatar.NetworkPlayerStatus.Live() is { IsBot: false } or { HasLeft: true };
}
