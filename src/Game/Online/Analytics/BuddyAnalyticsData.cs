/*
 * Adds one buddy's totals to the report of the match, each name beginning with the buddy's unit
 * type. LogBuddyInfo has to set that type before PackEvent, and again after ClearData, which puts
 * it back to None. The counts and times come from the base class, where only ended durations are
 * included.
 */
using PawBrawl.Data.Creatures;

namespace PawBrawl.Online.Analytics;

/// <summary>One of the player's three buddies in a match.</summary>
public sealed class BuddyAnalyticsData : BaseUnitAnalyticsData
{
    /// <summary>
    /// The type is used for nothing but the names in the report; counting works without it.
    /// </summary>
    public void LogBuddyInfo(EUnitType unit) => m_UnitType = unit;

    public override void PackEvent(Dictionary<string, object?> report)
    {
        // Keeps the buddies apart in one shared report: Buddy1 gives buddy1_harvest_duration. Two
        // objects with the same type would overwrite each other's entries, and an unset type gives
        // names that begin with none_.
        string unit = m_UnitType.ToString().ToLowerInvariant();
        report[unit + "_inventory_duration"] = GetDuration(EDurationType.Inventory);
        report[unit + "_harvest_duration"] = GetDuration(EDurationType.Harvest);
        report[unit + "_attack_duration"] = GetDuration(EDurationType.Attack);
        report[unit + "_defend_duration"] = GetDuration(EDurationType.Defend);
        report[unit + "_cc_duration"] = GetDuration(EDurationType.CC);
        report[unit + "_debuff_duration"] = GetDuration(EDurationType.Debuff);
        report[unit + "_buff_duration"] = GetDuration(EDurationType.Buff);
        // Both active times are sums kept under their own duration types; neither is worked out
        // from the other here.
        report[unit + "_active_duration_with_death"] = GetDuration(EDurationType.ActiveDurationWithDeath);
        report[unit + "_active_duration_without_death"] = GetDuration(EDurationType.ActiveDurationWithoutDeath);
        report[unit + "_damage_dealt"] = GetCount(ECountType.DamageDealt);
        report[unit + "_damage_received"] = GetCount(ECountType.DamageReceived);
        report[unit + "_KO_received"] = GetCount(ECountType.KOReceived);
        report[unit + "_KO_dealt"] = GetCount(ECountType.KODealt);
        report[unit + "_crystals_harvested"] = GetCount(ECountType.CrystalsHarvested);
        report[unit + "_crystals_collected"] = GetCount(ECountType.CrystalsCollected);
        report[unit + "_crystals_dropped"] = GetCount(ECountType.CrystalsDropped);
        report[unit + "_deployed_count"] = GetCount(ECountType.DeployCount);
        report[unit + "_recalled_count"] = GetCount(ECountType.RecallCount);
        report[unit + "_hp_recovered"] = GetCount(ECountType.HealthRecovered);
        // Passed on without copying. The list must not change while the log may still be writing
        // it, which is why the base replaces its lists on clearing.
        report[unit + "_kills_array"] = m_WhoIKilled;
        report[unit + "_deaths_array"] = m_WhoKilledMe;
    }
}
