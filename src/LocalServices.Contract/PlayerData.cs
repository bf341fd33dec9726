using System.Text.Json.Serialization;

namespace PawBrawl.Backend.Hosted;

/// <summary>Texts by key, most of them JSON.</summary>
public sealed record TextData(Dictionary<string, string> Data);
public sealed record UserData(Dictionary<string, UserDataRecord> Data);
public sealed record UserDataRecord(string Value, EUserDataPermission Permission);

[JsonConverter(typeof(JsonStringEnumConverter<EUserDataPermission>))]
public enum EUserDataPermission { Private, Public }

/// <summary>Settings that are the same for all players.</summary>
public sealed record GetTitleData : HostedRequest<TextData>;

/// <param name="PlayFabId">None for the signed-in player. Of others only match servers see the private part.</param>
public sealed record GetUserData(string? PlayFabId = null) : HostedRequest<UserData>;

/// <summary>What only the services write about a player. Others than match servers may only ask about themselves.</summary>
public sealed record GetUserReadOnlyData(string? PlayFabId = null) : HostedRequest<TextData>;
public sealed record GetAccountInfo(string? PlayFabId = null) : HostedRequest<LoginInfo>;

/// <summary>Stores and removes in one step: all of it happens or nothing.</summary>
public sealed record UpdateUserData(IReadOnlyDictionary<string, string> Data, IReadOnlyCollection<string> KeysToRemove, EUserDataPermission Permission) : HostedRequest<bool>;
