using System.Numerics;
using PawBrawl.Match.Fighters.SkillSystem;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Networked;

/// <summary>Tells the other peers of each skill that the host starts, so that they show it.</summary>
public sealed partial class SSSkillNetworkManager : TQNetworker
{
    public static SSSkillNetworkManager? Instance { get; private set; }

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.Proxies)] public partial void RPC_CreateAttack(string attackerUid, string targetUid, EDamageSource source, Vector3 forward);

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        Instance = this;
    }

    void ReceiveCreateAttack(string attackerUid, string targetUid, EDamageSource source, Vector3 forward) =>
        SkillSystemManager.ActionAttack(GetInstance<UnitNetworker>(attackerUid), GetInstance<EntityNetworker>(targetUid), source, forward);
}
