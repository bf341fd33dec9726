using System.Text.Json.Nodes;
using PawBrawl.LocalServices.League;

namespace PawBrawl.LocalServices.Profiles;

/// <summary>What everybody may see of a player.</summary>
sealed record PublicProfile(
    string PlayFabId, string? TarvoUserName, string PlayFabDisplayName, int Level, JsonNode? AvatarSkyn, DateTimeOffset LastLoginDate,
    DateTimeOffset LastSeenAt, bool Online, IReadOnlyList<FavoriteBuddy> FavoriteBuddies, RankDetails? ZenithLeagueCurrentRank, bool IsDeleted,
    IReadOnlyList<string> SelectedBuddies, string SelectedWeapon, string SelectedUltimate);

/// <param name="UsageRate">The part of the player's battles, from 0 to 1.</param>
sealed record FavoriteBuddy(string FriendlyId, double UsageRate);
