using System.Text.Json.Nodes;
using PawBrawl.LocalServices.League;

namespace PawBrawl.LocalServices.Profiles;

/// <summary>What players see of themselves.</summary>
sealed record FullProfile(
    string PlayFabId, string? TarvoUserName, string PlayFabDisplayName, int Level, LevelProgress ProgressForNextLevel, JsonNode? AvatarSkyn,
    DateTimeOffset LastLoginDate, int DaysOnLine, int LifetimeCrystals, IReadOnlyList<FavoriteBuddy> FavoriteBuddies,
    RankDetails? ZenithLeagueCurrentRank, RankDetails? ZenithLeagueHighestRank, IReadOnlyList<SeasonStatistics> ZenithLeagueSeasonsPlayerData);
