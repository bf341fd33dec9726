using PawBrawl.Match.Fighters.Passives;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters;

/// <summary>Writes an avatar's properties where the game reads them, whenever they change.</summary>
public sealed class VoduzPassiveEffectIniter
{
    const int c_ConcealedNearby = 3;

    readonly PassiveEffectManager m_UnitProperties;
    readonly VoduzNetworker m_Networker;
    int? m_BaseLife;

    public VoduzPassiveEffectIniter(PassiveEffectManager unitProperties, VoduzNetworker networker)
    {
        (m_UnitProperties, m_Networker) = (unitProperties, networker);
        unitProperties.AddListener(EUnitProperty.MoveSpeed, AP_MoveSpeed);
        unitProperties.AddListener(EUnitProperty.MoveWaterSpeed, AP_MoveWaterSpeed);
        unitProperties.AddListener(EUnitProperty.AttackRate, AP_AttackRate);
        unitProperties.AddListener(EUnitProperty.TotalHP, AP_TotalHP);
        unitProperties.AddListener(EUnitProperty.Shield, AP_TotalShield);
        if (networker.HasStateAuthority) unitProperties.OnNewEffect += ApplyToBuddies;
    }

    /// <summary>The player's own program moves the avatar too.</summary>
    bool Moves => m_Networker.HasStateAuthority || m_Networker.HasInputAuthority;

    public void InitProperties()
    {
        AP_AttackRate();
        if (m_Networker.HasStateAuthority) m_Networker.UnitHider.OnExitHideEnvironment += CheckConcealed;
    }

    void AP_MoveSpeed()
    {
        if (Moves && m_Networker.Navigator is { } navigator) navigator.MaxSpeed = m_UnitProperties.GetProperty(EUnitProperty.MoveSpeed, navigator.NavConf.MoveSpeedMax);
    }

    void AP_MoveWaterSpeed()
    {
        if (Moves && m_Networker.Navigator is { } navigator) navigator.SwimSpeedMax = m_UnitProperties.GetProperty(EUnitProperty.MoveWaterSpeed, navigator.NavConf.SwimSpeedMax);
    }

    public void AP_AttackRate()
    {
        if (m_Networker.GetSSAttack() is { } attack)
            m_Networker.CooldownController?.RegisterCooldown(EVoduzActionInput.Attack, 1 / m_UnitProperties.GetProperty(EUnitProperty.AttackRate, attack.AttackRate));
    }

    /// <summary>Those who are there now; others get it when they come.</summary>
    void ApplyToBuddies(PassiveEffect effect)
    {
        if (!effect.Data.ApplyToBuddies) return;
        foreach (var buddy in m_Networker.FindBuddies()!) PassiveEffectManager.ApplyPassiveEffect(buddy, effect.Name, effect.Duration);
    }

    /// <summary>From what its match gave it, so that it is back to that when all effects are over.</summary>
    void AP_TotalHP()
    {
        if (m_Networker.HasStateAuthority) m_Networker.ChangeMaxLife(m_UnitProperties.GetProperty(EUnitProperty.TotalHP, m_BaseLife ??= (int)m_Networker.LifeMax));
    }

    void AP_TotalShield()
    {
        if (m_Networker.HasStateAuthority && m_UnitProperties.GetProperty(EUnitProperty.Shield, 0) == 0) m_Networker.Shield = 0;
    }

    /// <summary>It stays hidden for a while outside of its hiding place.</summary>
    void CheckConcealed()
    {
        if (m_UnitProperties.GetProperty(EUnitProperty.Concealed, 0) is var seconds and > 0) m_Networker.UnitHider.AddHider(seconds, c_ConcealedNearby);
    }
}
