using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Match.Scoring;

/// <summary>What each character of a match has done, as it is reported to the services. A figure counts only once it has a first value.</summary>
public static class BattleOutcomeDataManager
{
    static readonly Dictionary<string, CharactersDataData> s_CharactersData = [];
    static readonly Dictionary<string, bool> s_IsAFK = [];

    public static string? MatchType { get; set; }

    /// <summary>For the host, at the end: each buddy of each seat is a character, and nobody of an earlier match is left.</summary>
    public static void TakeMatch()
    {
        s_CharactersData.Clear();
        s_IsAFK.Clear();
        MatchType = ServerNetworker.GetGameMode().ToString();
        foreach (var seat in NetworkPlayerStatus.GetAllNetworkPlayerStatus())
            foreach (var (unit, slot) in seat.GetBuddiesTeam()) Take(seat, unit, slot.IDBuddy ?? "", slot.IDSkin ?? "");
    }

    public static void RegisterCharacterData(string characterUniqueID) => s_CharactersData.TryAdd(characterUniqueID, new());

    public static CharactersDataData? GetCharacterData(string characterUniqueID)
    {
        if (s_CharactersData.TryGetValue(characterUniqueID, out var data)) return data;
        TQLog.Error($"Key {characterUniqueID} is not in CharactersData");
        return null;
    }

    public static List<CharactersDataData> GetCharactersData() => [.. s_CharactersData.Values];

    public static void SetPlayerID(string characterUniqueID, string playerID) => Set(characterUniqueID, c => c.Id = playerID);
    public static void SetTeam(string characterUniqueID, string team) => Set(characterUniqueID, c => c.Team = team);
    public static void SetBuddyFriendlyID(string characterUniqueID, string buddy) => Set(characterUniqueID, c => c.BuddyFriendlyId = buddy);
    public static void SetBuddySkinID(string characterUniqueID, string skin) => Set(characterUniqueID, c => c.BuddySkinId = skin);
    public static void SetBuddyType(string characterUniqueID, string type) => Set(characterUniqueID, c => c.BuddyType = type);

    public static void AddEquippedFashionItem(string characterUniqueID, string item) => Set(characterUniqueID, c =>
    {
        c.FashionItemsEquipped ??= [];
        if (!c.FashionItemsEquipped.Contains(item)) c.FashionItemsEquipped.Add(item);
    });

    public static void IncrementMeleeDamageDealt(string characterUniqueID, int amount) => Count(characterUniqueID, c => c.MeleeDamageDealt += amount);
    public static void IncrementRangedDamageDealt(string characterUniqueID, int amount) => Count(characterUniqueID, c => c.RangedDamageDealt += amount);
    public static void IncrementCrystalsCollected(string characterUniqueID, int amount) => Count(characterUniqueID, c => c.CrystalsCollected += amount);
    public static void IncrementCrystalsLostOnDeath(string characterUniqueID, int amount) => Count(characterUniqueID, c => c.CrystalsLostOnDeath += amount);
    public static void IncrementKnockoutPlayer(string characterUniqueID, int amount) => Count(characterUniqueID, c => c.KnockoutPlayer += amount);
    public static void IncrementKnockoutBuddy(string characterUniqueID, int amount) => Count(characterUniqueID, c => c.KnockoutBuddy += amount);
    public static void IncrementDeaths(string characterUniqueID, int amount) => Count(characterUniqueID, c => c.Deaths += amount);
    public static void IncrementHealingReceived(string characterUniqueID, int amount) => Count(characterUniqueID, c => c.HealingReceived += amount);
    public static void IncrementHealingDealt(string characterUniqueID, int amount) => Count(characterUniqueID, c => c.HealingDealt += amount);
    public static void IncrementTimeSpentInWater(string characterUniqueID, float amount) => Count(characterUniqueID, c => c.TimeSpentInWater += amount);
    public static void IncrementStunAppliedDuration(string characterUniqueID, float amount) => Count(characterUniqueID, c => c.StunAppliedDuration += amount);
    public static void IncrementDamageAbsorbed(string characterUniqueID, int amount) => Count(characterUniqueID, c => c.DamageAbsorbed += amount);
    public static void IncrementPowerUpsPickedUpCount(string characterUniqueID, int amount) => Count(characterUniqueID, c => c.PowerUpsPickedUpCount += amount);
    public static void IncrementMeleeDamageDealtWhileInvisible(string characterUniqueID, int amount) => Count(characterUniqueID, c => c.MeleeDamageDealtWhileInvisible += amount);
    public static void IncrementRangedDamageDealtWhileInvisible(string characterUniqueID, int amount) => Count(characterUniqueID, c => c.RangedDamageDealtWhileInvisible += amount);
    public static void IncrementKnockBackDealtCount(string characterUniqueID, int amount) => Count(characterUniqueID, c => c.KnockBackDealtCount += amount);
    public static void IncrementDistanceTraveled(string characterUniqueID, float amount) => Count(characterUniqueID, c => c.DistanceTraveled += amount);
    public static void IncrementCrystalsStolen(string characterUniqueID, int amount) => Count(characterUniqueID, c => c.CrystalsStolen += amount);
    public static void IncrementKillsWhileInWater(string characterUniqueID, int amount) => Count(characterUniqueID, c => c.KillsWhileInWater += amount);
    public static void SetGameCompleted(string characterUniqueID, bool completed) => Count(characterUniqueID, c => c.GameCompleted = completed);
    public static void IncrementBuddyDeploymentCount(string characterUniqueID, int amount) => Count(characterUniqueID, c => c.BuddyDeploymentCount += amount);
    public static void IncrementTimeSpentEngagedInCombat(string characterUniqueID, float amount) => Count(characterUniqueID, c => c.TimeSpentEngagedInCombat += amount);
    public static void IncrementTimeSpentEngagedInCombatInWater(string characterUniqueID, float amount) => Count(characterUniqueID, c => c.TimeSpentEngagedInCombatInWater += amount);
    public static void IncrementUltimateCharged(string characterUniqueID, float amount) => Count(characterUniqueID, c => c.UltimateCharged += amount);
    public static void IncrementUltimateUsedCount(string characterUniqueID, int amount) => Count(characterUniqueID, c => c.UltimateUsedCount += amount);

    /// <summary>Nothing counts for a character whose player is away; what it has done so far may be lost, as the sheet PBGameplay says.</summary>
    public static void SetAFK(string characterUniqueID, bool isAFK)
    {
        if (!isAFK)
        {
            s_IsAFK.Remove(characterUniqueID);
            return;
        }
        s_IsAFK[characterUniqueID] = true;
        if (PBGameplayRSD.Instance.SaveBattlePassMissionProgressionForDisconnectedPlayer || GetCharacterData(characterUniqueID) is not { } was) return;
        s_CharactersData[characterUniqueID] = new() { Id = was.Id, BuddyFriendlyId = was.BuddyFriendlyId, BuddyType = was.BuddyType, Team = was.Team };
    }

    public static bool IsAFK(string? characterUniqueID)
    {
        if (characterUniqueID != null) return s_IsAFK.ContainsKey(characterUniqueID);
        TQLog.Error("characterUniqueID is null");
        return false;
    }

    static void Take(NetworkPlayerStatus seat, EUnitType unit, string buddy, string skin)
    {
        string id = $"{seat.UID}/{unit}";
        RegisterCharacterData(id);
        SetPlayerID(id, seat.PlayFabID);
        SetTeam(id, (seat.VoduzNetworker.Live()?.Team ?? seat.Team).ToString());
        SetBuddyFriendlyID(id, buddy);
        SetBuddySkinID(id, skin);
        SetBuddyType(id, PawBrawlHelper.GetBuddyClass(FriendlyID.Get(buddy)).ToString());
        SetGameCompleted(id, !seat.HasLeft);
        if (!seat.StatsDict.TryGetValue(unit, out var stats)) return;
        Set(id, c => (c.Kills, c.Deaths, c.CrystalsCollected) = (stats.NbKill, stats.NbDeath, stats.NbCrystal));
    }

    static void Set(string characterUniqueID, Action<CharactersDataData> change)
    {
        if (GetCharacterData(characterUniqueID) is { } data) change(data);
    }

    static void Count(string characterUniqueID, Action<CharactersDataData> change)
    {
        if (!s_IsAFK.ContainsKey(characterUniqueID)) Set(characterUniqueID, change);
    }
}
