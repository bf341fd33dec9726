/*
 * Describes a league season as the backend answers it: its dates, its bands of rank points, the
 * player's own standing and the season before. ZenithLeagueSeasonData is the root that
 * ZenithLeagueCreateSeason returns, with the bands and both player records hanging from it. Each
 * property is nullable, so a reader must tell a value that is absent from one that is zero.
 */
using PawBrawl.Backend.Client;

namespace Tarvo.Data.PawBrawl;

public sealed class ZenithLeagueSeasonData
{
    public int? SeasonCounter { get; set; }
    public string? Name { get; set; }
    public DateTimeOffset? SeasonStartDate { get; set; }
    public DateTimeOffset? SeasonEndDate { get; set; }
    public DateTimeOffset? RewardClaimStartDate { get; set; }
    public DateTimeOffset? RewardClaimEndDate { get; set; }
    public List<ZenithLeagueRankData>? Rank { get; set; }
    public string? Comments { get; set; }
    public ZenithLeaguePlayerProfileData? PlayerProfile { get; set; }
    public ZenithLeaguePreviousSeasonPlayerDataData? PreviousSeason { get; set; }
}

/// <summary>A band of rank points.</summary>
public sealed class ZenithLeagueRankData
{
    /// <summary>
    /// Null is not the same as Unranked, which is a value of its own with the number 0.
    /// </summary>
    public EZenithLeagueRankType? RankType { get; set; }
    /// <summary>
    /// Comparing a null bound gives false either way: with RankPointsTo null, both 150 &lt;=
    /// RankPointsTo and 150 &gt; RankPointsTo fail, so check for null before looking up a band.
    /// </summary>
    public int? RankPointsFrom { get; set; }
    public int? RankPointsTo { get; set; }
    public int? LosingRankPoints { get; set; }
    public List<ObtainableRewardItemData>? Rewards { get; set; }
}

public sealed class ZenithLeaguePlayerProfileData
{
    public string? PlayerId { get; set; }
    public int? RankPoints { get; set; }
    public int? RankPosition { get; set; }
    public string? BuddiesGameTeam { get; set; }
    public string? UserName { get; set; }
    public string? DisplayName { get; set; }
}

/// <summary>
/// FinalRank is the band reached, not the points; those are not kept here.
/// </summary>
public sealed class ZenithLeaguePreviousSeasonPlayerDataData
{
    public EZenithLeagueRankType? FinalRank { get; set; }
    public string? SeasonName { get; set; }
    public int? SeasonCounter { get; set; }
    public List<ObtainableRewardItemData>? Rewards { get; set; }
}

public sealed class ZenithLeagueRankDetailsData
{
    public EZenithLeagueRankType? RankType { get; set; }
    public int? RankPoints { get; set; }
    public string? SeasonName { get; set; }
}

public sealed class ZenithLeagueSeasonPlayerDataData
{
    public bool? CurrentSeason { get; set; }
    public string? SeasonName { get; set; }
    public int? TotalCrystals { get; set; }
    public int? AverageCrystals { get; set; }
    public int? NumberOfBattles { get; set; }
    public float? WinRate { get; set; }
}

public sealed class ZenithLeagueLeaderboardData
{
    public string? PlayerId { get; set; }
    public string? UserName { get; set; }
    public string? PlayFabDisplayName { get; set; }
    public JSONObject? AvatarSkyn { get; set; }
    public int? Level { get; set; }
    public int? RankPoints { get; set; }
    public int? RankPosition { get; set; }
    public List<ZenithLeagueLeaderboardRewardData>? Rewards { get; set; }
}

/// <summary>
/// Quantity is text here, unlike the whole number Amount of ObtainableRewardItemData, so it has to
/// be parsed before any sum.
/// </summary>
public sealed class ZenithLeagueLeaderboardRewardData
{
    public string? Name { get; set; }
    public string? Quantity { get; set; }
}

/// <summary>
/// Numbered from 0 in rising order, so ranks can be compared: Gold is 4 and Silver 3. A value put
/// in between shifts the later ones; COUNT is 8 and no rank.
/// </summary>
public enum EZenithLeagueRankType { Unranked, Plastic, Bronze, Silver, Gold, Platinum, Diamond, Zenith, COUNT }

/// <summary>
/// COUNT is 10, the number of names before it, and must stay last.
/// </summary>
public enum EZenithLeageBuddies { Reduruza, Fluffkin, Zuririr, Duzod, Verovo, Ridazov, Zudi, Viveruz, Vuzizo, Ridev, COUNT }
