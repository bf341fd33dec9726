/*
 * Plain records about players, filled from the answers to QueryContext's profile, friends and skin
 * queries. Each property is nullable, so null means that no value was given, which is not the same
 * as zero, false or an empty list. None of them derives from Entity, so they carry no id for
 * EntityManager and a later read does not refresh an object already held.
 */
using PawBrawl.Backend.Client;

namespace Tarvo.Data.PawBrawl;

/// <summary>The player's own profile.</summary>
public sealed class FullProfileData
{
    public string? PlayFabId { get; set; }
    public string? TarvoUserName { get; set; }
    public string? PlayFabDisplayName { get; set; }
    public int? Level { get; set; }
    public ProgressForNextLevelData? ProgressForNextLevel { get; set; }
    public JSONObject? AvatarSkyn { get; set; }
    public DateTimeOffset? LastLoginDate { get; set; }
    public int? DaysOnLine { get; set; }
    public int? LifetimeCrystals { get; set; }
    public List<FavoriteBuddiesData>? FavoriteBuddies { get; set; }
    public ZenithLeagueRankDetailsData? ZenithLeagueCurrentRank { get; set; }
    public ZenithLeagueRankDetailsData? ZenithLeagueHighestRank { get; set; }
    public List<ZenithLeagueSeasonPlayerDataData>? ZenithLeagueSeasonsPlayerData { get; set; }
}

/// <summary>What others see of a player.</summary>
public sealed class PublicProfileData
{
    public string? PlayFabId { get; set; }
    public string? TarvoUserName { get; set; }
    public string? PlayFabDisplayName { get; set; }
    public int? Level { get; set; }
    public JSONObject? AvatarSkyn { get; set; }
    public DateTimeOffset? LastLoginDate { get; set; }
    public DateTimeOffset? LastSeenAt { get; set; }
    public bool? Online { get; set; }
    public List<FavoriteBuddiesData>? FavoriteBuddies { get; set; }
    public ZenithLeagueRankDetailsData? ZenithLeagueCurrentRank { get; set; }
    public bool? IsDeleted { get; set; }
    public List<string>? SelectedBuddies { get; set; }
    public string? SelectedWeapon { get; set; }
    public string? SelectedUltimate { get; set; }
}

/// <summary>
/// Shared by FullProfileData and by PlayerLevelUpData, which holds two of them, one for each side
/// of the level change.
/// </summary>
public sealed class ProgressForNextLevelData
{
    public int? Progress { get; set; }
    public int? Objective { get; set; }
}

public sealed class FavoriteBuddiesData
{
    public string? FriendlyId { get; set; }
    public float? UsageRate { get; set; }
}

/// <summary>
/// Wraps the list because PlayerProfileSearch is an item query: await ToItem, then read Profiles.
/// </summary>
public sealed class PlayerProfileSearchResultData
{
    public List<PublicProfileData>? Profiles { get; set; }
}

public sealed class UpdatedPlayerNFTSkinsData
{
    /// <summary>
    /// A Select that reads only this flag leaves both lists null, so null there does not mean that
    /// nothing changed.
    /// </summary>
    public bool? HasUpdates { get; set; }
    public List<string>? AddedSkins { get; set; }
    public List<string>? RemovedSkins { get; set; }
}

/// <summary>
/// COUNT equals 5, the number of real categories, only while it stays last; add new ones before it.
/// </summary>
public enum EPlayerProfileSortCategory { LEVEL, NAME, USERNAME, RANK, LAST_LOGIN, COUNT }
