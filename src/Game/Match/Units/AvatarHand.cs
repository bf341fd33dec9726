using System.Numerics;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Rules;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Units;

/// <summary>What an avatar has in its hand.</summary>
public sealed partial class AvatarHand : AvatarPart
{
    WeaponSkin? m_WeaponSkin;

    public event Action<bool>? OnWeaponEnabled;

    [Networked(Cap = 32, Changed = nameof(Show))] public partial string WeaponInHand { get; set; }
    [Networked(Changed = nameof(Show))] public partial bool WeaponAlternativeLook { get; set; }

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_EnableWeapon(bool enable);

    /// <summary>Where its shots begin.</summary>
    public Vector3 ShotOrigin => m_WeaponSkin != null ? m_WeaponSkin.GetShotOrigin() : Object.Position;

    /// <summary>None without a hand.</summary>
    public bool? IsWeaponEnabled => m_WeaponSkin.Live()?.IsWeaponEnabled();

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        m_WeaponSkin = Object.GetBelow<WeaponSkin>(includeInactive: true);
        // The weapon was put away for the wind-up.
        if (Object.GetBelow<UltimateExitEventStateMachineBehaviour>(includeInactive: true) is { } ultimate && ultimate.IsValid("m_UltimateStateMachineBehaviour")) ultimate.OnStateExited += () => ReceiveEnableWeapon(true);
    }

    protected override void UpdateRemote()
    {
        base.UpdateRemote();
        if (WeaponAlternativeLook && Avatar.CooldownController!.IsReady(EVoduzActionInput.Attack)) WeaponAlternativeLook = false;
    }

    void Show() => m_WeaponSkin.Live()?.DisplayWeapon(WeaponInHand, WeaponAlternativeLook);

    /// <summary>A blow that is on its way when the weapon is put away never lands.</summary>
    void ReceiveEnableWeapon(bool enable)
    {
        if (!enable) Avatar.Interrupt();
        m_WeaponSkin.Live()?.EnableWeapon(enable);
        OnWeaponEnabled?.Invoke(enable);
    }
}

public static class AvatarHandNames
{
    extension(VoduzNetworker avatar)
    {
        public string WeaponInHand { get => avatar.Hand.WeaponInHand; set => avatar.Hand.WeaponInHand = value; }
        public bool WeaponAlternativeLook { get => avatar.Hand.WeaponAlternativeLook; set => avatar.Hand.WeaponAlternativeLook = value; }

        /// <summary>Where its shots begin.</summary>
        public Vector3 ShotOrigin => avatar.Hand.ShotOrigin;

        public void RPC_EnableWeapon(bool enable) => avatar.Hand.RPC_EnableWeapon(enable);

        /// <summary>For the host: shows or hides the weapon where it is not so yet.</summary>
        public void RPC_SmartEnableWeapon(bool enable)
        {
            if (avatar.HasStateAuthority && avatar.Hand.IsWeaponEnabled == !enable) avatar.RPC_EnableWeapon(enable);
        }
    }
}
