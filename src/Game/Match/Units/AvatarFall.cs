using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Netplay;
using PawBrawl.Online.Analytics;

namespace PawBrawl.Match.Units;

/// <summary>An avatar is knocked out, and comes back.</summary>
public sealed partial class AvatarFall : AvatarPart
{
    const float c_StunnedDuration = 5, c_ShakeStrength = 0.2f, c_FloorIndicatorDuration = 2;

    /// <summary>On the host, from the fall until it fights again.</summary>
    VoduzDeath? m_VoduzDeath;

    public event Action? OnKO, OnRespawn;

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All, OnTick = true)] public partial void RPC_OnRespawn();
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.InputAuthority, OnTick = true)] public partial void RPC_MoveCameraToNextSpawner(int idSpawner);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All, OnTick = true)] public partial void RPC_CreateFloorIndicator(int idSpawner);

    public int OldCrystalCount { get; private set; }

    public void ReturnTo(Vector3 position)
    {
        if (!HasStateAuthority) return;
        Avatar.RPC_Teleport(position);
        Avatar.Life = Avatar.LifeMax;
        Avatar.Shield = 0;
        Avatar.FighterStateMachine?.Resurection();
    }

    public void Respawn()
    {
        if (!HasStateAuthority) return;
        m_VoduzDeath = null;
        Avatar.UltimateChargeAddBonus += PBGameplayRSD.Instance.Ultimate_ChargeOnRespawn;
        RPC_OnRespawn();
    }

    /// <summary>Once for each knock-out, on every peer. Nothing holds who lies on the ground.</summary>
    internal void KillVoduz()
    {
        Avatar.FighterStateMachine?.SpecialStateMachine.StopAllControl();
        CameraManager.Shake(c_ShakeStrength);
        VFXManager.CreateFX(ENetworkVFX.VoduzKO, Avatar.LastAlivePosition);
        if (VFXManager.CreateFX(ENetworkVFX.StartStunned, Object.Position, Avatar.Geometrie) is { } stars) CoroutineManager.Delay(c_StunnedDuration, () => stars.Live()?.Destroy());
        if (Avatar.IsLocalPlayer) SFXManager.CreateSFX(new SoundEvent(EFmodEvent.PawBrawl_Player_OwnKnockout));
        else SFXManager.CreateSFX(new SoundEvent(EFmodEvent.PawBrawl_Player_Knockout), Object.Position, hero: Object);
        if (HasStateAuthority) Avatar.IsActiveForGameplay = false;
        // Without a seat there is no match, and the scene decides whether the avatar gets up.
        if (Avatar.Seat != null)
        {
            if (HasStateAuthority) OnDeath();
            if (!World.Options.Headless) LeaveBody();
        }
        OnKO?.Invoke();
    }

    /// <summary>Its life is back, on every peer.</summary>
    internal void End()
    {
        if (HasStateAuthority) Avatar.IsActiveForGameplay = true;
    }

    protected override void UpdateCommon()
    {
        base.UpdateCommon();
        if (Avatar.Life > 0) OldCrystalCount = Avatar.CrystalCount;
    }

    protected override void UpdateNetworkRemote()
    {
        base.UpdateNetworkRemote();
        if (m_VoduzDeath?.RespawnRequest() == true) Respawn();
    }

    void OnDeath()
    {
        Avatar.AddDeath();
        m_VoduzDeath = new VoduzDeath(Avatar);
        AnalyticsNetworker.LogCount(Avatar, EUnitType.Avatar, ECountType.KOReceived, 1, Avatar.LastAlivePosition);
    }

    /// <summary>When it is taken away. Nothing lies there that would give away a hiding place.</summary>
    void LeaveBody()
    {
        var (position, rotation) = (Avatar.LastAlivePosition, Avatar.Geometrie.Rotation);
        CoroutineManager.Delay(VoduzDeath.c_TumbleTime, () => { if (Avatar is { Killed: true }) position = Object.Position; });
        CoroutineManager.Delay((float)VoduzDeath.TransitionTime, () =>
        {
            if (Avatar != null && Avatar.Killed && !Avatar.IsStoped && !Avatar.UnitHider.IsFullyHidden) VoduzDeath.CreateRagdoll(Avatar, position, rotation);
        });
    }

    void ReceiveOnRespawn()
    {
        if (MatchCourse.IsGameOver) return;
        VFXManager.CreateFX(ENetworkVFX.SpawnerEffect, Object.Position);
        SFXManager.CreateSFX(new SoundEvent(EFmodEvent.PawBrawl_Player_Respawn), Object.Position, hero: Object);
        OnRespawn?.Invoke();
    }

    static void ReceiveMoveCameraToNextSpawner(int idSpawner)
    {
        if (!MatchCourse.IsGameOver && ArenaSpawner.GetSpawner(idSpawner) is { } spawner)
            CameraManager.SwapCamera(ECameraType.PawBrawlVoduz, null, spawner.Object, cut: false);
    }

    /// <summary>Everybody sees who will stand there, so that nobody is taken by surprise.</summary>
    void ReceiveCreateFloorIndicator(int idSpawner)
    {
        if (!VoduzNetworker.IsMainPlayerSet || ArenaSpawner.GetSpawner(idSpawner) is not { } spawner) return;
        var circle = Avatar.IsLocalPlayer ? EFloorCircle.PlayerRespawnFloorCircle
            : Avatar.Team == VoduzNetworker.MainPlayer.Team ? EFloorCircle.AllyRespawnFloorCircle : EFloorCircle.EnnemyRespawnFloorCircle;
        if (PawBrawlRessourcesHelper.LoadFloorIndicator(circle).Live()?.Copy(spawner.Object) is { } shown) CoroutineManager.Delay(c_FloorIndicatorDuration, () => shown.Live()?.Destroy());
    }
}

public static class AvatarFallNames
{
    extension(VoduzNetworker avatar)
    {
        /// <summary>How many crystals it had before its last knock-out took some.</summary>
        public int OldCrystalCount => avatar.Fall.OldCrystalCount;

        public void RPC_OnRespawn() => avatar.Fall.RPC_OnRespawn();
        public void RPC_MoveCameraToNextSpawner(int idSpawner) => avatar.Fall.RPC_MoveCameraToNextSpawner(idSpawner);
        public void RPC_CreateFloorIndicator(int idSpawner) => avatar.Fall.RPC_CreateFloorIndicator(idSpawner);

        /// <summary>Puts it there, whole. It fights from <see cref="Respawn(VoduzNetworker)"/> on. For the host.</summary>
        public void ReturnTo(Vector3 position) => avatar.Fall.ReturnTo(position);

        /// <summary>For the host.</summary>
        public void Respawn() => avatar.Fall.Respawn();

        /// <summary>Back into the fight, whole. For the host.</summary>
        public void Respawn(Vector3 position)
        {
            avatar.ReturnTo(position);
            avatar.Respawn();
        }
    }
}
