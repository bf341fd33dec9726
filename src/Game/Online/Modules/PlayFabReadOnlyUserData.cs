using Newtonsoft.Json;

namespace PawBrawl.Online.Modules;

/// <summary>What only the services write about the player.</summary>
public sealed class PlayFabReadOnlyUserData : PlayFabDataDeserializer
{
    /// <summary>The account's; none for a guest.</summary>
    [JsonProperty("TARVO_USER_ID")] public string? TarvoUserID { get; private set; }
    [JsonProperty("TARVO_USER_NAME")] public string? TarvoUserName { get; private set; }
    [JsonProperty("TARVO_IS_ACCOUNT_BOUND")] public bool IsAccountBound { get; private set; }

    /// <summary>The player may come in during maintenance.</summary>
    [JsonProperty("TARVO_IS_MAINTENANCE_TESTER")] public bool IsMaintenanceTester { get; private set; }
}
