using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.Abilities;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Netplay;
using PawBrawl.Online.Analytics;

namespace PawBrawl.Match.Networked;

/// <summary>Knocked out, and back again.</summary>
public sealed partial class VoduzNetworker
{
    const float c_StunnedDuration = 5, c_ShakeStrength = 0.2f, c_FloorIndicatorDuration = 2;

    VoduzDeath? m_VoduzDeath;

    /// <summary>On every peer, when it falls and when it fights again.</summary>
    public event Action? OnKO, OnRespawn;

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All, OnTick = true)] public partial void RPC_OnRespawn();
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.InputAuthority, OnTick = true)] public partial void RPC_MoveCameraToNextSpawner(int idSpawner);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All, OnTick = true)] public partial void RPC_CreateFloorIndicator(int idSpawner);

    /// <summary>How many crystals it had before its last knock-out took some.</summary>
    public int OldCrystalCount { get; private set; }

    /// <summary>Back into the fight, whole. For the host.</summary>
    public void Respawn(Vector3 position)
    {
        ReturnTo(position);
        Respawn();
    }

    /// <summary>Puts it there, whole. It fights from <see cref="Respawn()"/> on. For the host.</summary>
    public void ReturnTo(Vector3 position)
    {
        if (!HasStateAuthority) return;
        RPC_Teleport(position);
        Life = LifeMax;
        Shield = 0;
        FighterStateMachine?.Resurection();
    }

    /// <summary>For the host.</summary>
    public void Respawn()
    {
        if (!HasStateAuthority) return;
        m_VoduzDeath = null;
        Charge.UltimateChargeAddBonus += PBGameplayRSD.Instance.Ultimate_ChargeOnRespawn;
        RPC_OnRespawn();
    }

    /// <summary>Nothing holds who lies on the ground.</summary>
    protected override void FireKilled()
    {
        base.FireKilled();
        FighterStateMachine?.SpecialStateMachine.StopAllControl();
        CameraManager.Shake(c_ShakeStrength);
        VFXManager.CreateFX(ENetworkVFX.VoduzKO, LastAlivePosition);
        if (VFXManager.CreateFX(ENetworkVFX.StartStunned, Object.Position, Geometrie) is { } stars) CoroutineManager.Delay(c_StunnedDuration, () => stars.Live()?.Destroy());
        if (IsLocalPlayer) SFXManager.CreateSFX(new SoundEvent(EFmodEvent.PawBrawl_Player_OwnKnockout));
        else SFXManager.CreateSFX(new SoundEvent(EFmodEvent.PawBrawl_Player_Knockout), Object.Position);
        if (HasStateAuthority) IsActiveForGameplay = false;
        // Outside of a match somebody else decides whether it gets up.
        if (HasStateAuthority && Seat != null)
        {
            AddDeath();
            m_VoduzDeath = new VoduzDeath(this);
            AnalyticsNetworker.LogCount(this, EUnitType.Avatar, ECountType.KOReceived, 1, LastAlivePosition);
        }
        if (!World.Options.Headless && Seat != null) LeaveBody();
        OnKO?.Invoke();
    }

    /// <summary>When it is taken away. Nothing lies there that would give away a hiding place.</summary>
    void LeaveBody()
    {
        var (position, rotation) = (LastAlivePosition, Geometrie.Rotation);
        CoroutineManager.Delay((float)VoduzDeath.TransitionTime, () =>
        {
            if (this != null && Killed && !IsStoped && !UnitHider.IsFullyHidden) VoduzDeath.CreateRagdoll(this, position, rotation);
        });
    }

    protected override void FireRevived()
    {
        base.FireRevived();
        if (HasStateAuthority) IsActiveForGameplay = true;
    }

    void UpdateKnockOut()
    {
        if (m_VoduzDeath?.RespawnRequest() == true) Respawn();
    }

    void ReceiveOnRespawn()
    {
        if (MatchCourse.IsGameOver) return;
        VFXManager.CreateFX(ENetworkVFX.SpawnerEffect, Object.Position);
        SFXManager.CreateSFX(new SoundEvent(EFmodEvent.PawBrawl_Player_Respawn), Object.Position);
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
        if (!IsMainPlayerSet || ArenaSpawner.GetSpawner(idSpawner) is not { } spawner) return;
        var circle = IsLocalPlayer ? EFloorCircle.PlayerRespawnFloorCircle : Team == MainPlayer.Team ? EFloorCircle.AllyRespawnFloorCircle : EFloorCircle.EnnemyRespawnFloorCircle;
        if (PawBrawlRessourcesHelper.LoadFloorIndicator(circle).Live()?.Copy(spawner.Object) is { } shown) CoroutineManager.Delay(c_FloorIndicatorDuration, () => shown.Live()?.Destroy());
    }
}
