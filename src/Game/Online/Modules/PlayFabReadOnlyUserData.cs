using Newtonsoft.Json;
using PawBrawl.Data.Loadouts;

namespace PawBrawl.Online.Modules;

/// <summary>What only the services write about a player.</summary>
public sealed class PlayFabReadOnlyUserData : PlayFabDataDeserializer
{
    /// <summary>The account's; none for a guest.</summary>
    [JsonProperty("TARVO_USER_ID")] public string? TarvoUserID { get; private set; }
    [JsonProperty("TARVO_USER_NAME")] public string? TarvoUserName { get; private set; }
    [JsonProperty("TARVO_IS_ACCOUNT_BOUND")] public bool IsAccountBound { get; private set; }

    /// <summary>The player may come in during maintenance.</summary>
    [JsonProperty("TARVO_IS_MAINTENANCE_TESTER")] public bool IsMaintenanceTester { get; private set; }

    /// <summary>Set in advance by whoever has just unlocked it.</summary>
    [JsonProperty("StarterPackUnlocked")] public bool IsMGStarterPackUnlocked { get; set; }
    [JsonProperty("Skill")] public PlayerSkill PlayerSkill { get; private set; } = new();
    public int BattleCount { get; private set; }
    public float Rating { get; private set; }
}
