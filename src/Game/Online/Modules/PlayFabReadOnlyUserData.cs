using Newtonsoft.Json;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Loadouts;

namespace PawBrawl.Online.Modules;

/// <summary>What only the services write about a player.</summary>
public sealed class PlayFabReadOnlyUserData : PlayFabDataDeserializer
{
    /// <summary>The account's; none for a guest.</summary>
    [JsonProperty(DataKeys.c_AccountId)] public string? TarvoUserID { get; private set; }
    [JsonProperty(DataKeys.c_AccountName)] public string? TarvoUserName { get; private set; }
    [JsonProperty(DataKeys.c_IsBound)] public bool IsAccountBound { get; private set; }

    /// <summary>Somebody who names this code when he makes his account asks to be this player's friend.</summary>
    [JsonProperty(DataKeys.c_ReferralCode)] public string? ReferralCode { get; private set; }

    /// <summary>The player may come in during maintenance.</summary>
    [JsonProperty("TARVO_IS_MAINTENANCE_TESTER")] public bool IsMaintenanceTester { get; private set; }

    /// <summary>The request that unlocks the pack sets it before the services confirm it.</summary>
    [JsonProperty(DataKeys.c_StarterPack)] public bool IsMGStarterPackUnlocked { get; set; }
    [JsonProperty("Skill")] public PlayerSkill PlayerSkill { get; private set; } = new();
    [JsonProperty(DataKeys.c_BattleCount)] public int BattleCount { get; private set; }
    [JsonProperty(DataKeys.c_Rating)] public float Rating { get; private set; }
}
