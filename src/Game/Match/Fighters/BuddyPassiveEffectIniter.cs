using PawBrawl.Match.Fighters.SkillSystem.Passives;
using PawBrawl.Match.Networked;

namespace PawBrawl.Match.Fighters;

/// <summary>Writes a buddy's properties where the game reads them, whenever they change.</summary>
public sealed class BuddyPassiveEffectIniter
{
    readonly PassiveEffectManager m_ArenaProperties;
    readonly BuddyNetworker m_Networker;
    readonly float m_OriginalSwimSpeed;

    public BuddyPassiveEffectIniter(PassiveEffectManager arenaProperties, BuddyNetworker networker)
    {
        (m_ArenaProperties, m_Networker) = (arenaProperties, networker);
        arenaProperties.AddListener(EUnitProperty.MoveSpeed, AP_MoveSpeed);
        arenaProperties.AddListener(EUnitProperty.MoveWaterSpeed, AP_MoveWaterSpeed);
        m_OriginalSwimSpeed = networker.Navigator!.NavConf.SwimSpeedMax;
    }

    void AP_MoveSpeed()
    {
        if (m_Networker.HasStateAuthority && m_Networker.Navigator is { } navigator) navigator.MaxSpeed = m_ArenaProperties.GetProperty(EUnitProperty.MoveSpeed, navigator.NavConf.MoveSpeedMax);
    }

    void AP_MoveWaterSpeed()
    {
        if (m_Networker.Navigator is { } navigator) navigator.SwimSpeedMax = m_ArenaProperties.GetProperty(EUnitProperty.MoveWaterSpeed, m_OriginalSwimSpeed);
    }
}
