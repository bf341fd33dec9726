using System.Numerics;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills.Charges;
using PawBrawl.Match.Skills.Projectiles;
using PawBrawl.Match.Skills.Spells;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Skills;

/// <summary>
/// Tells the other peers of each skill that the host starts, so that they show it, and of each hit: what flies there hits
/// nobody by itself.
/// </summary>
public sealed partial class SSSkillNetworkManager : TQNetworker
{
    public static SSSkillNetworkManager? Instance { get; private set; }

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.Proxies)] public partial void RPC_CreateAttack(string attackerUid, string targetUid, EDamageSource source, Vector3 forward);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.Proxies)] public partial void RPC_CreateProjectile(int shot, EProjectile projectile, string shooterUid, string targetUid, EDamageSource source);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.Proxies)] public partial void RPC_CreateProjectileAt(int shot, EProjectile projectile, string shooterUid, Vector3 aim, EDamageSource source);

    /// <param name="shot">Its number, and which one of its volley.</param>
    /// <param name="ends">It does not fly on.</param>
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.Proxies)] public partial void RPC_ProjectileHit(int shot, int ofVolley, EProjectile projectile, string shooterUid, string targetUid, Vector3 from, bool ends);

    /// <param name="spell">None for what a unit does by itself.</param>
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.Proxies)] public partial void RPC_SpellHit(ESpell spell, int action, string casterUid, string targetUid, Vector3 from);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.Proxies)] public partial void RPC_CreateSpell(EDamageSource source, ESpell spell, Vector3 origin, string attackerUid, string targetUid, float delay);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_ResetSuperCharge(string ownerUid, EDamageSource source);

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        Instance = this;
    }

    void ReceiveCreateAttack(string attackerUid, string targetUid, EDamageSource source, Vector3 forward) =>
        SkillSystemManager.ActionAttack(GetInstance<UnitNetworker>(attackerUid), GetInstance<EntityNetworker>(targetUid), source, forward);

    static void ReceiveCreateProjectile(int shot, EProjectile projectile, string shooterUid, string targetUid, EDamageSource source) =>
        SkillSystemManager.CreateProjectile(shot, projectile, GetInstance<UnitNetworker>(shooterUid), GetInstance<EntityNetworker>(targetUid), source);

    static void ReceiveCreateProjectileAt(int shot, EProjectile projectile, string shooterUid, Vector3 aim, EDamageSource source) =>
        SkillSystemManager.CreateProjectile(shot, projectile, GetInstance<UnitNetworker>(shooterUid), aim, source);

    static void ReceiveProjectileHit(int shot, int ofVolley, EProjectile projectile, string shooterUid, string targetUid, Vector3 from, bool ends) =>
        Flight.ShowHit(shot, ofVolley, projectile, GetInstance<UnitNetworker>(shooterUid), GetInstance<EntityNetworker>(targetUid), from, ends);

    static void ReceiveSpellHit(ESpell spell, int action, string casterUid, string targetUid, Vector3 from) =>
        SpellCast.ShowHit(spell, action, GetInstance<UnitNetworker>(casterUid), GetInstance<EntityNetworker>(targetUid), from);

    static void ReceiveCreateSpell(EDamageSource source, ESpell spell, Vector3 origin, string attackerUid, string targetUid, float delay) =>
        SkillSystemManager.ActionSpell(source, spell, origin, GetInstance<UnitNetworker>(attackerUid), GetInstance<EntityNetworker>(targetUid), delay);

    static void ReceiveResetSuperCharge(string ownerUid, EDamageSource source)
    {
        if (GetInstance<UnitNetworker>(ownerUid) is { } owner) SuperCharge.ResetSuperCharge(owner, source);
    }
}
