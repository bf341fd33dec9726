/*
 * Adds the avatar's totals to the report of the match, under fixed names. The numbers are gathered
 * through the Log and Duration methods of the base class, and PackEvent only reads them. A
 * duration counts once it has ended, so those still running have to be closed, as
 * StopAllDurationNotClosed does, before packing. Packing clears nothing.
 */
namespace PawBrawl.Online.Analytics;

/// <summary>The player's own avatar in a match.</summary>
public sealed class AvatarAnalyticsData : BaseUnitAnalyticsData
{
    /// <summary>
    /// Stays as last set, since the base's ClearData resets only its own fields.
    /// </summary>
    int m_TeamNumber;

    public void LogTeamNumber(int team) => m_TeamNumber = team;

    public override void PackEvent(Dictionary<string, object?> report)
    {
        report["team_number"] = m_TeamNumber;
        // The same count goes out again below as avatar_powerups_collected; a change to one
        // changes the meaning of the pair.
        report["player_powerups_collected"] = GetCount(ECountType.PowerUpCollected);
        report["player_active_duration"] = GetDuration(EDurationType.PlayerActive);
        report["avatar_harvest_duration"] = GetDuration(EDurationType.Harvest);
        // Combat is attack and defence added up: 12.5 s and 4 s give 16.5 s. Where the two
        // overlap, that time counts twice.
        report["avatar_combat_duration"] = GetDuration(EDurationType.Attack) + GetDuration(EDurationType.Defend);
        report["avatar_cc_duration"] = GetDuration(EDurationType.CC);
        report["avatar_debuff_duration"] = GetDuration(EDurationType.Debuff);
        report["avatar_buff_duration"] = GetDuration(EDurationType.Buff);
        report["avatar_powerups_collected"] = GetCount(ECountType.PowerUpCollected);
        report["avatar_damage_dealt"] = GetCount(ECountType.DamageDealt);
        report["avatar_damage_received"] = GetCount(ECountType.DamageReceived);
        report["avatar_KO_received"] = GetCount(ECountType.KOReceived);
        report["avatar_KO_dealt"] = GetCount(ECountType.KODealt);
        report["avatar_crystals_harvested"] = GetCount(ECountType.CrystalsHarvested);
        report["avatar_crystals_collected"] = GetCount(ECountType.CrystalsCollected);
        report["avatar_crystals_dropped"] = GetCount(ECountType.CrystalsDropped);
        report["shield_powerup_collected"] = GetCount(ECountType.ShieldPowerUpCount);
        report["heal_powerup_collected"] = GetCount(ECountType.HealthPowerUpCount);
        report["speed_powerup_collected"] = GetCount(ECountType.SpeedPowerUpCount);
        report["ultimate_powerup_collected"] = GetCount(ECountType.UltimatePowerUpCount);
        report["harvest_powerup_collected"] = GetCount(ECountType.HarvestPowerUpCount);
        report["attack_powerup_collected"] = GetCount(ECountType.AttackPowerUpCount);
        report["avatar_hp_recovered"] = GetCount(ECountType.HealthRecovered);
        report["avatar_damage_absorbed"] = GetCount(ECountType.DamageAbsorbed);
        // The report gets the list itself, not a copy, and the log may write it later in the
        // background. ClearData puts new lists in place instead of emptying these, so a packed
        // report keeps its names.
        report["avatar_kills_array"] = m_WhoIKilled;
        report["avatar_deaths_array"] = m_WhoKilledMe;
    }
}
