/*
 * Carries what two mutations for callers with a server's token send: ZenithLeagueCreateSeason
 * takes the season with its ranks and leaderboard, ZenithLeagueTestUpdatePlayerStats the figures
 * of one player. The season input nests ranks with their rewards and leaderboard places with
 * theirs.
 */
namespace Tarvo.Data.PawBrawl;

/// <summary>
/// Not a mirror of the answer, ZenithLeagueSeasonData: that one adds Name and SeasonCounter, while
/// Leaderboard exists only here.
/// </summary>
public sealed class ZenithLeagueSeasonInputData
{
    public DateTimeOffset? SeasonStartDate { get; set; }
    public DateTimeOffset? SeasonEndDate { get; set; }
    public DateTimeOffset? RewardClaimStartDate { get; set; }
    public DateTimeOffset? RewardClaimEndDate { get; set; }
    public string? Comments { get; set; }
    public List<ZenithLeagueRankInputData>? Rank { get; set; }
    public string? PlayerId { get; set; }
    public List<ZenithLeagueLeaderboardInputData>? Leaderboard { get; set; }
}

public sealed class ZenithLeagueRankInputData
{
    public EZenithLeagueRankType? RankType { get; set; }
    public int? RankPointsFrom { get; set; }
    public int? RankPointsTo { get; set; }
    public int? LosingRankPoints { get; set; }
    public List<ZenithLeageRewardsInputData>? Rewards { get; set; }
}

/// <summary>
/// Names its item RewardFriendlyId, where the answer's ObtainableRewardItemData says FriendlyId, so
/// the two cannot stand in for each other.
/// </summary>
public sealed class ZenithLeageRewardsInputData
{
    public string? RewardFriendlyId { get; set; }
    public int? Amount { get; set; }
}

public sealed class ZenithLeagueLeaderboardInputData
{
    public int? Position { get; set; }
    public List<ZenithLeagueLeaderboardRewardInputData>? Rewards { get; set; }
}

public sealed class ZenithLeagueLeaderboardRewardInputData
{
    public string? Name { get; set; }
    public string? Quantity { get; set; }
}

public sealed class ZenithLeagueAddPlayerStatsInputData
{
    public string? PlayerId { get; set; }
    public bool? Win { get; set; }
    public bool? Mvp { get; set; }
    public bool? Last { get; set; }
    public bool? Topbase { get; set; }
    public int? PerformanceScore { get; set; }
    public int? TotalCrystals { get; set; }
    public List<EZenithLeageBuddies>? Buddies { get; set; }
}
