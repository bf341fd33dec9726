using System.Globalization;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Units;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Online.Matchmaking;
using Tarvo.Data.PawBrawl;
using TeamScores = System.Collections.Generic.Dictionary<PawBrawl.Match.Rules.EPawBrawlTeam, System.Collections.Generic.Dictionary<PawBrawl.Match.Units.VoduzNetworker, PawBrawl.Match.Fighters.PTScoreRank>>;

namespace PawBrawl.Match.Scoring;

/// <summary>What a match is worth to each player. The sheet BattleSettle has the numbers.</summary>
public sealed partial class BattleSettleState
{
    const string c_TimeFormat = "yyyy-MM-ddTHH:mm:ssZ";
    const char c_AfterBattleId = '@';

    /// <summary>Shares of grade B, which changes no rating.</summary>
    const int c_UsualAllocation = 6;

    /// <summary>Crystals that one gets at most where anybody can join: about as many as against bots, or some would let another one win on purpose.</summary>
    const int c_MostArranged = 400;

    /// <summary>Points of rating by which a player may be better than those whom he meets, and from where on to beat them is worth nothing.</summary>
    const float c_Ahead = 20, c_FarAhead = 50;

    /// <summary>The working of each reward is written to the log.</summary>
    static readonly bool c_DebugCrystalReward = true, c_DebugMMRReward = true;

    /// <summary>This server opens matches by itself, and nobody else has brought the players together.</summary>
    static bool IsArranged => PawBrawlGameManager.IsServer && !ServerSettings.UseSessionCookie;

    /// <summary>The services have started this server for its players.</summary>
    public static bool IsOrdered => PawBrawlGameManager.IsServer && ServerSettings.UseSessionCookie;

    static bool AnybodyStays => NetworkPlayerStatus.GetAllNetworkPlayerStatus().Any(static seat => !seat.IsBot);

    static EPawBrawlTeam LeadingTeam => GlobalScoreManager.Instance.Live()?.CurrentLeadingTeam ?? EPawBrawlTeam.None;

    static string BattleId => (MatchmakingData.RoomName ?? "").Split(c_AfterBattleId)[0];

    public static BattleOutcomeInputData CreateBattleOutcomeInputData()
    {
        var scores = PerformanceTracker.GetAllScore();
        BattleOutcomeDataManager.TakeMatch();
        return new()
        {
            Players = [.. scores.Values.Select(team => team.Keys.Select(player => CreatePlayerInputData(player, scores)).ToList())],
            Characters = BattleOutcomeDataManager.GetCharactersData(),
            WinningTeam = LeadingTeam.ToString(),
            MatchType = BattleOutcomeDataManager.MatchType,
            BattleId = BattleId,
            MatchEndTime = DateTime.UtcNow.ToString(c_TimeFormat, CultureInfo.InvariantCulture),
        };
    }

    /// <summary>Every peer sees the reward at the player's seat, whether the services answer in time or not.</summary>
    public static BattlePlayerInputData CreatePlayerInputData(VoduzNetworker player, TeamScores scores)
    {
        var (score, seat) = (scores[player.Team][player], player.NetworkPlayerStatus.Live());
        // His friends may have won without him.
        bool isIdle = player.PerformanceTracker is { HasFought: false };
        int crystals = isIdle ? 0 : BattleOutcomeDataManager.MatchType == nameof(EArenaGameMode.FreeForAll) ? GetPlayerRewardCrystalFFA(player, scores, score) : GetPlayerRewardCrystal(player, scores, score);
        if (IsArranged) crystals = Math.Min(crystals, c_MostArranged);
        if (seat != null) (seat.RewardedCrystals, seat.WasIdle) = (crystals, isIdle);
        // Whoever has left is a bot by now: what it earns is nobody's, what it loses is still his.
        bool hasLeft = seat is { HasLeft: true }, isPlayer = hasLeft || seat is { IsBot: false };
        if (hasLeft) score = player.PerformanceTracker?.GetScoreRank() ?? score;
        int change = IsArranged ? 0 : (int)GetPlayerRewardMMR(player, scores, score, hasGivenUp: hasLeft && !AnybodyStays);
        change = (int)(change * GetWorth(player, scores, isLoss: change < 0));
        return new()
        {
            MarketplaceId = new ID(isPlayer ? seat!.TarvoID : null), PlayerId = new ID(isPlayer ? seat!.PlayFabID : null), HasLeft = hasLeft, WasLate = seat is { IsLate: true },
            NumberOfCrystals = hasLeft ? 0 : crystals, MmrChange = hasLeft ? Math.Min(change, 0) : change, PerformanceScore = isIdle ? 0 : Math.Max(score.Score, 1),
        };
    }

    /// <summary>Where everybody fights for himself, he keeps what he carries.</summary>
    public static int GetPlayerRewardCrystalFFA(VoduzNetworker player, TeamScores scores, PTScoreRank score) =>
        GetReward(player, score, player.CrystalCount, player.CrystalCount, isMVP: scores.Values.All(team => IsBest(team, score)));

    /// <summary>A team shares what it carries by its grades. Whoever leaves, and whenever, changes nothing of that for the others: his bot has its share.</summary>
    public static int GetPlayerRewardCrystal(VoduzNetworker player, TeamScores scores, PTScoreRank score)
    {
        var team = scores[player.Team];
        int carried = team.Keys.Sum(static mate => mate.CrystalCount);
        return GetReward(player, score, carried, (float)carried * score.Allocation / Math.Max(team.Values.Sum(static mate => mate.Allocation), 1), IsBest(team, score));
    }

    /// <param name="hasGivenUp">All players have left. Each has lost then, however it stood: the last one could otherwise go whenever he is not behind.</param>
    public static float GetPlayerRewardMMR(VoduzNetworker player, TeamScores scores, PTScoreRank score, bool hasGivenUp = false)
    {
        var sheet = BattleSettleRSD.Instance!;
        var players = scores.Values.SelectMany(static team => team.Keys).ToArray();
        bool isFFA = players.Length == scores.Count;
        // People could agree on how it ends, so what one of them gains another loses: equals share their places, and a grade counts for as much as it is better than the rivals'. Where most are people, bots have no places.
        var people = Array.FindAll(players, static other => other.NetworkPlayerStatus.Live() is { IsBot: false } or { HasLeft: true });
        var places = 2 * people.Length > players.Length ? people : players;
        float equals = people.Count(other => other != player && other.CrystalCount == player.CrystalCount);
        float placing = hasGivenUp ? places.Length : 1 + places.Count(other => other.CrystalCount > player.CrystalCount) + equals / 2;
        float usual = Math.Max(c_UsualAllocation, people.Where(other => other.Team != player.Team).Select(other => (float)scores[other.Team][other].Allocation).DefaultIfEmpty().Average());
        float byGrade = (isFFA ? sheet.FFAMMRScoreFactor : sheet.TeamMMRScoreFactor) * (score.Allocation - usual);
        float change = isFFA ? sheet.FFABaseMMR + sheet.FFAMMRStep * (places.Length * 0.5f - placing + 1) + byGrade
            : LeadingTeam == EPawBrawlTeam.None && !hasGivenUp ? 0 // a draw
            : player.Team == LeadingTeam && !hasGivenUp ? Math.Max(sheet.TeamWinMin, sheet.TeamBaseMMR + byGrade) : Math.Min(sheet.TeamLoseMin, byGrade - sheet.TeamBaseMMR);
        if (c_DebugMMRReward)
            TQLog.Info(FormattableString.Invariant($"{player.ShownName} MMR \n\n{(isFFA ? "MODE CALCUL FFA\n" : "MODE CALCUL TEAM\n")}BaseMMR={(isFFA ? sheet.FFABaseMMR : sheet.TeamBaseMMR)}\nMMRStep={sheet.FFAMMRStep}\nMMRFactor={(isFFA ? sheet.FFAMMRScoreFactor : sheet.TeamMMRScoreFactor)}\nPTScore={score.Score}\nAllocation={score.Allocation}\nPlacing={placing}\n\nMMR= {change}"));
        return change;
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

    /// <param name="crystals">What the best player's bonus is a part of.</param>
    /// <param name="share">The player's own part of them.</param>
    static int GetReward(VoduzNetworker player, PTScoreRank score, int crystals, float share, bool isMVP)
    {
        var sheet = BattleSettleRSD.Instance!;
        float victory = player.Team == LeadingTeam ? sheet.VictoryCrystalBonus : 0, best = isMVP ? sheet.MVPCrystalFactorBonus * crystals : 0;
        if (isMVP && player.NetworkPlayerStatus.Live() is { } seat) seat.RewardedCrystalsBonus = (int)MathF.Ceiling(best);
        int reward = (int)MathF.Ceiling(share + victory + best);
        if (c_DebugCrystalReward)
            TQLog.Info(FormattableString.Invariant($"{player.ShownName} CRYSTALS \n\nAllocation={score.Allocation}\nTeamCrystal={crystals}\nPlayerCrystalAllocated={share}\nBonus WIN={victory}\nBonus MVP={best}\n\nCRYSTAL REWARD={reward}"));
        return reward;
    }

    static bool IsBest(Dictionary<VoduzNetworker, PTScoreRank> team, PTScoreRank score) => team.Values.All(other => other.Score <= score.Score);
}
