using PawBrawl.Backend.Requests;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Fighters.Passives;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters;

/// <summary>Writes a buddy's properties where the game reads them, whenever they change.</summary>
public sealed class BuddyPassiveEffectIniter
{
    readonly PassiveEffectManager m_ArenaProperties;
    readonly BuddyNetworker m_Networker;
    readonly float m_OriginalSwimSpeed;
    readonly BuddyStatsRSD? m_OriginalStats;
    int? m_BaseLife;

    public BuddyPassiveEffectIniter(PassiveEffectManager arenaProperties, BuddyNetworker networker)
    {
        (m_ArenaProperties, m_Networker) = (arenaProperties, networker);
        arenaProperties.AddListener(EUnitProperty.MoveSpeed, AP_MoveSpeed);
        arenaProperties.AddListener(EUnitProperty.MoveWaterSpeed, AP_MoveWaterSpeed);
        arenaProperties.AddListener(EUnitProperty.AttackRate, AP_AttackRate);
        arenaProperties.AddListener(EUnitProperty.TotalHP, AP_TotalHP);
        arenaProperties.AddListener(EUnitProperty.RespawnTime, AP_RespawnTime);
        m_OriginalSwimSpeed = networker.Navigator!.NavConf.SwimSpeedMax;
        m_OriginalStats = BuddyStatsRSD.Look(FriendlyID.Get(networker.BuddyManager.BuddyType.ToString()));
    }

    void AP_MoveSpeed()
    {
        if (m_Networker.HasStateAuthority && m_Networker.Navigator is { } navigator) navigator.MaxSpeed = m_ArenaProperties.GetProperty(EUnitProperty.MoveSpeed, navigator.NavConf.MoveSpeedMax);
    }

    void AP_MoveWaterSpeed()
    {
        if (m_Networker.Navigator is { } navigator) navigator.SwimSpeedMax = m_ArenaProperties.GetProperty(EUnitProperty.MoveWaterSpeed, m_OriginalSwimSpeed);
    }

    /// <summary>The property counts attacks a second, the sheet the seconds between two.</summary>
    void AP_AttackRate()
    {
        if (Stats is { } stats) stats.FireRate = 1 / m_ArenaProperties.GetProperty(EUnitProperty.AttackRate, 1 / m_OriginalStats!.FireRate);
    }

    void AP_RespawnTime()
    {
        if (Stats is { } stats) stats.KnockoutTime = m_ArenaProperties.GetProperty(EUnitProperty.RespawnTime, m_OriginalStats!.KnockoutTime);
    }

    /// <summary>From its own life, so that it is back to it when all effects are over.</summary>
    void AP_TotalHP()
    {
        if (m_Networker.HasStateAuthority) m_Networker.ChangeMaxLife(m_ArenaProperties.GetProperty(EUnitProperty.TotalHP, m_BaseLife ??= (int)m_Networker.LifeMax));
    }

    BuddyStatsRSD? Stats => m_Networker.HasStateAuthority ? m_Networker.BuddyStats : null;
}
