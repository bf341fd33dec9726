using System.Numerics;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Skills;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Networked;

/// <summary>The weapon it fights with, and the one that is seen in its hand.</summary>
public sealed partial class VoduzNetworker
{
    WeaponSkin? m_WeaponSkin;

    public event Action? OnWeaponChange;

    /// <summary>It is put away for a while, or back in hand.</summary>
    public event Action<bool>? OnWeaponEnabled;

    /// <summary>Name of the equipped weapon.</summary>
    [Networked(Cap = 32, Changed = nameof(RefreshAttack))] public partial string Weapon { get; set; }
    [Networked(Cap = 32, Changed = nameof(OnChangedWeapon))] public partial string WeaponInHand { get; set; }
    [Networked(Changed = nameof(OnChangedWeapon))] public partial bool WeaponAlternativeLook { get; set; }

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_EnableWeapon(bool enable);

    /// <summary>Where its shots begin.</summary>
    public Vector3 ShotOrigin => m_WeaponSkin != null ? m_WeaponSkin.GetShotOrigin() : Object.Position;

    /// <summary>For the host: shows or hides the weapon where it is not so yet.</summary>
    public void RPC_SmartEnableWeapon(bool enable)
    {
        if (HasStateAuthority && m_WeaponSkin != null && m_WeaponSkin.IsWeaponEnabled() != enable) RPC_EnableWeapon(enable);
    }

    void RefreshAttack()
    {
        ForgetAttack();
        m_PassiveEffectIniter.AP_AttackRate();
        WeaponInHand = Weapon;
        OnWeaponChange?.Invoke();
    }

    void OnChangedWeapon() => m_WeaponSkin.Live()?.DisplayWeapon(WeaponInHand, WeaponAlternativeLook);

    /// <summary>A blow that is on its way when the weapon is put away never lands.</summary>
    void ReceiveEnableWeapon(bool enable)
    {
        if (!enable) SSAttack.Interrupt(this);
        m_WeaponSkin.Live()?.EnableWeapon(enable);
        OnWeaponEnabled?.Invoke(enable);
    }
}
