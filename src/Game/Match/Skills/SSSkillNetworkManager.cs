using System.Numerics;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Skills.Charges;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Skills;

/// <summary>Tells the other peers of each skill that the host starts, so that they show it.</summary>
public sealed partial class SSSkillNetworkManager : TQNetworker
{
    public static SSSkillNetworkManager? Instance { get; private set; }

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.Proxies)] public partial void RPC_CreateAttack(string attackerUid, string targetUid, EDamageSource source, Vector3 forward);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.Proxies)] public partial void RPC_CreateProjectile(EProjectile projectile, string shooterUid, string targetUid, EDamageSource source);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.Proxies)] public partial void RPC_CreateProjectileAt(EProjectile projectile, string shooterUid, Vector3 aim, EDamageSource source);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.Proxies)] public partial void RPC_CreateSpell(EDamageSource source, ESpell spell, Vector3 origin, string attackerUid, string targetUid, float delay);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_ResetSuperCharge(string ownerUid, EDamageSource source);

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        Instance = this;
    }

    void ReceiveCreateAttack(string attackerUid, string targetUid, EDamageSource source, Vector3 forward) =>
        SkillSystemManager.ActionAttack(GetInstance<UnitNetworker>(attackerUid), GetInstance<EntityNetworker>(targetUid), source, forward);

    static void ReceiveCreateProjectile(EProjectile projectile, string shooterUid, string targetUid, EDamageSource source) =>
        SkillSystemManager.ActionProjectile(projectile, GetInstance<UnitNetworker>(shooterUid), GetInstance<EntityNetworker>(targetUid), source);

    static void ReceiveCreateProjectileAt(EProjectile projectile, string shooterUid, Vector3 aim, EDamageSource source) =>
        SkillSystemManager.ActionProjectile(projectile, GetInstance<UnitNetworker>(shooterUid), aim, source);

    static void ReceiveCreateSpell(EDamageSource source, ESpell spell, Vector3 origin, string attackerUid, string targetUid, float delay) =>
        SkillSystemManager.ActionSpell(source, spell, origin, GetInstance<UnitNetworker>(attackerUid), GetInstance<EntityNetworker>(targetUid), delay);

    static void ReceiveResetSuperCharge(string ownerUid, EDamageSource source)
    {
        if (GetInstance<UnitNetworker>(ownerUid) is { } owner) SuperCharge.ResetSuperCharge(owner, source);
    }
}
