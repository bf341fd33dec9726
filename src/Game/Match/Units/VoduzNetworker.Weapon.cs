using PawBrawl.Netplay;

namespace PawBrawl.Match.Units;

/// <summary>The weapon it fights with. What is seen of it is the <see cref="AvatarHand"/>'s business.</summary>
public sealed partial class VoduzNetworker
{
    public event Action? OnWeaponChange;

    /// <summary>Name of the equipped weapon.</summary>
    [Networked(Cap = 32, Changed = nameof(RefreshAttack))] public partial string Weapon { get; set; }

    void RefreshAttack()
    {
        ForgetAttack();
        m_PassiveEffectIniter.AP_AttackRate();
        this.WeaponInHand = Weapon;
        OnWeaponChange?.Invoke();
    }
}
