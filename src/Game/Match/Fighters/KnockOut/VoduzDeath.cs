using System.Numerics;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Fighters.Body;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters;

/// <summary>On the host: one knock-out, from the fall until the avatar fights again.</summary>
public sealed class VoduzDeath(VoduzNetworker avatar)
{
    const string c_RagdollName = "VoduzRagdoll";
    const double c_TransitionTime = 2, c_RespawnCharacterJustBefore = 0.2;
    const float c_FarAway = 500, c_Apart = 200, c_Below = -300;

    readonly double m_StartTime = avatar.GetLifeTime();
    bool m_IsAway, m_Respawned;
    int? m_NextSpawnerId;
    Vector3 m_FutureSpawnerPosition;

    /// <summary>Seconds that an avatar lies there before it leaves the arena.</summary>
    public static double TransitionTime => c_TransitionTime;

    /// <summary>Seconds until a knocked-out avatar has come to rest.</summary>
    public const float c_TumbleTime = 1;

    /// <summary>Seconds.</summary>
    public static float GetRespawnDuration(VoduzNetworker avatar) =>
        avatar.UnitProperties.GetProperty(EUnitProperty.RespawnTime, PBGameplayRSD.Instance.VoduzRespawnTime) * (GameRules.Current?.Gameplay.RespawnTimeFactor is > 0 and var factor ? factor : 1);

    /// <summary>Its body stays where it lies when the avatar is taken away. On any peer that shows it.</summary>
    public static void CreateRagdoll(VoduzNetworker avatar, Vector3 position, Quaternion rotation)
    {
        if (PawBrawlRessourcesHelper.LoadVoduz<SceneObject>(c_RagdollName) is not { } template) return;
        var body = template.Copy();
        (body.Position, body.Rotation) = (position, rotation);
        VFXManager.CreateFX(ENetworkVFX.StartStunned, position, body);
        body.GetBelow<WeaponSkin>().Live()?.DisplayWeapon(avatar.Weapon, alternativeLook: false);
        if (body.Get<VoduzRagdoll>() is not { } ragdoll) return;
        ragdoll.SetSkin(PawBrawlHelper.GetTeamSkin(avatar.Team));
        if (avatar.Seat?.SkinConfigData is { } clothes) ragdoll.Wear(clothes);
    }

    /// <summary>To be called in each tick. True in the one in which the knock-out ends.</summary>
    public bool RespawnRequest()
    {
        if (MatchCourse.IsGameOver) return false;
        double elapsed = avatar.GetLifeTime() - m_StartTime, duration = GetRespawnDuration(avatar);
        if (elapsed > duration - c_TransitionTime && m_NextSpawnerId == null) Announce();
        if (m_Respawned)
        {
            if (elapsed < duration) return false;
            ArenaSpawner.ReleaseSpawner(m_NextSpawnerId!.Value);
            return true;
        }
        if (elapsed > duration - c_RespawnCharacterJustBefore) EnableChallenger();
        else if (elapsed > c_TransitionTime && !m_IsAway) DisableChallenger();
        return false;
    }

    void Announce()
    {
        m_FutureSpawnerPosition = ArenaSpawner.GetBestRespawn(out int spawner, lockSpawn: true);
        m_NextSpawnerId = spawner;
        avatar.RPC_MoveCameraToNextSpawner(spawner);
        avatar.RPC_CreateFloorIndicator(spawner);
    }

    void DisableChallenger()
    {
        m_IsAway = true;
        avatar.RPC_Teleport(new Vector3(-(c_FarAway + Lehmer.Range(0, c_Apart)), c_Below, 0));
        avatar.RPC_SetFreezClient(true);
    }

    /// <summary>From now on it stands there, and for a while nobody can hurt it.</summary>
    void EnableChallenger()
    {
        m_Respawned = true;
        if (m_IsAway) avatar.RPC_SetFreezClient(false);
        avatar.ReturnTo(m_FutureSpawnerPosition);
        float safeFor = (float)c_RespawnCharacterJustBefore + (GameRules.Current?.Gameplay.RespawnInvincibilityDuration ?? 0);
        avatar.RPC_AddPassiveEffect(EPassiveEffect.SpawnInvulnerability, safeFor);
        avatar.UnitHider.Blink(safeFor);
    }
}
