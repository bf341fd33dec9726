using System.Globalization;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Online.Matchmaking;
using Tarvo.Data.PawBrawl;
using TeamScores = System.Collections.Generic.Dictionary<PawBrawl.Match.Rules.EPawBrawlTeam, System.Collections.Generic.Dictionary<PawBrawl.Match.Units.VoduzNetworker, PawBrawl.Match.Fighters.PTScoreRank>>;

namespace PawBrawl.Match.Scoring;

/// <summary>What a match is worth to each player. The sheet BattleSettle has the numbers.</summary>
public sealed partial class BattleSettleState
{
    const string c_TimeFormat = "yyyy-MM-ddTHH:mm:ssZ";
    const char c_AfterBattleId = '@';

    /// <summary>Crystals that each second of a fight brings at most where anybody can join: about as many as against bots, or some would let another one win on purpose.</summary>
    const float c_MostArranged = 2.2f;

    /// <summary>Shares of grade A, which bots have on the average.</summary>
    const int c_BotsAllocation = 9;

    /// <summary>The working of each reward is written to the log.</summary>
    static readonly bool c_DebugCrystalReward = true, c_DebugMMRReward = true;

    /// <summary>This server opens matches by itself, and nobody else has brought the players together.</summary>
    static bool IsArranged => PawBrawlGameManager.IsServer && !ServerSettings.UseSessionCookie;

    /// <summary>The services have started this server for its players.</summary>
    public static bool IsOrdered => PawBrawlGameManager.IsServer && ServerSettings.UseSessionCookie;

    /// <summary>Not all players have left.</summary>
    public static bool AnybodyStays => NetworkPlayerStatus.GetAllNetworkPlayerStatus().Any(static seat => !seat.IsBot);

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
            Lasted = IsArranged && NetworkTimer.Instance.Live() is { Length: > 0 } timer ? 100 * (timer.Length - timer.Time) / timer.Length : null,
        };
    }

    /// <summary>Every peer sees the reward at the player's seat, whether the services answer in time or not.</summary>
    public static BattlePlayerInputData CreatePlayerInputData(VoduzNetworker player, TeamScores scores)
    {
        var (score, seat) = (scores[player.Team][player], player.NetworkPlayerStatus.Live());
        // His friends may have won without him.
        bool isIdle = player.PerformanceTracker is { HasFought: false };
        int crystals = isIdle ? 0 : GetCrystals(player, scores, score);
        if (seat != null) (seat.RewardedCrystals, seat.WasIdle) = (crystals, isIdle);
        // Whoever has left is a bot by now: what it earns is nobody's, what it loses is still his.
        bool hasLeft = seat is { HasLeft: true }, isPlayer = hasLeft || seat is { IsBot: false };
        if (hasLeft) score = player.PerformanceTracker?.GetScoreRank() ?? score;
        int change = IsArranged ? 0 : GetRatingChange(player, scores, score, hasGivenUp: hasLeft && !AnybodyStays);
        return new()
        {
            MarketplaceId = new ID(isPlayer ? seat!.TarvoID : null), PlayerId = new ID(isPlayer ? seat!.PlayFabID : null), HasLeft = hasLeft, WasLate = seat is { IsLate: true },
            NumberOfCrystals = hasLeft ? 0 : crystals, MmrChange = hasLeft ? Math.Min(change, 0) : change, PerformanceScore = isIdle ? 0 : Math.Max(score.Score, 1),
        };
    }

    /// <summary>Of a player who has fought.</summary>
    static int GetCrystals(VoduzNetworker player, TeamScores scores, PTScoreRank score)
    {
        bool isFFA = BattleOutcomeDataManager.MatchType == nameof(EArenaGameMode.FreeForAll);
        int crystals = isFFA ? GetPlayerRewardCrystalFFA(player, scores, score) : GetPlayerRewardCrystal(player, scores, score);
        return IsArranged && NetworkTimer.Instance.Live() is { } timer ? Math.Min(crystals, (int)(c_MostArranged * (timer.Length - timer.Time))) : crystals;
    }

    /// <summary>Where everybody fights for himself, he keeps what he carries.</summary>
    public static int GetPlayerRewardCrystalFFA(VoduzNetworker player, TeamScores scores, PTScoreRank score) =>
        GetReward(player, score, player.CrystalCount, player.CrystalCount, isMVP: scores.Values.All(team => IsBest(team, score)));

    /// <summary>
    /// A team shares what it carries by its grades. Whoever leaves, and whenever, changes nothing of that for the others: his bot has its share.
    /// Friends who only mine, and keep their grades low, would do it all for him: of what is not his own he gets no more than beside bots. Nor does a
    /// mate who leaves him nobody to fight take all from him: he gets half of what he carries himself at least, though the side is paid more than it carries then.
    /// </summary>
    public static int GetPlayerRewardCrystal(VoduzNetworker player, TeamScores scores, PTScoreRank score)
    {
        var team = scores[player.Team];
        int carried = team.Keys.Sum(static mate => mate.CrystalCount), asGood = Math.Min(score.Allocation, c_BotsAllocation);
        float least = GetShare(team.Sum(mate => mate.Key != player && IsPerson(mate.Key) ? Math.Max(mate.Value.Allocation, asGood) : mate.Value.Allocation));
        float most = GetShare(team.Values.Sum(static mate => mate.Allocation));
        return GetReward(player, score, carried, Math.Max(Math.Clamp(player.CrystalCount, least, most), player.CrystalCount / 2f), IsBest(team, score));

        float GetShare(int all) => (float)carried * score.Allocation / Math.Max(all, 1);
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
