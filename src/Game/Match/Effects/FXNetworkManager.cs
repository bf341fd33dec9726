using System.Numerics;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Skills;
using PawBrawl.Match.Tools;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Effects;

/// <summary>Shows effects on every peer.</summary>
public sealed partial class FXNetworkManager : TQNetworker
{
    public static FXNetworkManager? Instance { get; private set; }

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_CreateFX(ENetworkVFX fx, Vector3 position, float scale);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_CreateLoopFX(ENetworkVFX fx, Vector3 position, string family, string id);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_CreateLoopFXParented(ENetworkVFX fx, Vector3 offset, string family, string id, string parentUid, ECharacterAnchor anchor);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_DeleteLoopFX(string family, string id);

    /// <summary>What was collected flies to who took it, and the effect shows there.</summary>
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_MoveToEffect(EPickup pickup, ENetworkVFX fx, Vector3 itemPosition, string parentUid);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_CreateSFX(string sound, Vector3 position, string parameterName, float parameterValue);

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        Instance = this;
        BattleAnimationFXData.CustomSFXCreatorMethod = static (sound, position) => SFXManager.CreateSFX(sound, position);
    }

    static void ReceiveCreateFX(ENetworkVFX fx, Vector3 position, float scale) => VFXManager.CreateFX(fx, position, null, scale);

    static void ReceiveCreateLoopFX(ENetworkVFX fx, Vector3 position, string family, string id)
    {
        if (VFXManager.CreateFX(fx, position) is { } effect) VFXManager.AddRunningLoopFX(new FxKey(family, id), effect);
    }

    static void ReceiveCreateLoopFXParented(ENetworkVFX fx, Vector3 offset, string family, string id, string parentUid, ECharacterAnchor anchor)
    {
        if (GetInstance(parentUid) is not { } unit) return;
        var parent = UnitNetworker.GetCharacterAnchor(parentUid, anchor).Live() ?? unit.Object;
        if (VFXManager.CreateFX(fx, parent.Position + offset, parent) is { } effect) VFXManager.AddRunningLoopFX(new FxKey(family, id), effect);
    }

    static void ReceiveDeleteLoopFX(string family, string id) => VFXManager.RemoveLoopFX(new FxKey(family, id));

    static void ReceiveMoveToEffect(EPickup pickup, ENetworkVFX fx, Vector3 itemPosition, string parentUid)
    {
        if (GetInstance(parentUid) is { } parent) VFXManager.MoveToEffect(pickup, fx, itemPosition, parent);
    }

    static void ReceiveCreateSFX(string sound, Vector3 position, string parameterName, float parameterValue)
    {
        if (SoundEvent.TryParse(sound, null, out var found)) SFXManager.CreateSFX(found, position, parameterName, parameterValue);
    }
}
