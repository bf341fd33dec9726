using System.Numerics;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Fighters;

/// <summary>Shows effects on every peer.</summary>
public sealed partial class FXNetworkManager : TQNetworker
{
    public static FXNetworkManager? Instance { get; private set; }

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_CreateFX(ENetworkVFX fx, Vector3 position, float scale);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_CreateLoopFX(ENetworkVFX fx, Vector3 position, string family, string id);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_CreateLoopFXParented(ENetworkVFX fx, Vector3 offset, string family, string id, string parentUid, ECharacterAnchor anchor);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_DeleteLoopFX(string family, string id);

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_StartSound(int number, Vector3 position);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_StartSound(int number, Vector3 position, string parameterName, float parameterValue);

    /// <summary>By the event's name, of which only a number goes over the line.</summary>
    public void RPC_CreateSFX(string sound, Vector3 position, string parameterName = "", float parameterValue = 0)
    {
        int number = EFmodEvent.NumberOf(sound);
        if (parameterName.Length == 0) RPC_StartSound(number, position);
        else RPC_StartSound(number, position, parameterName, parameterValue);
    }

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        Instance = this;
        BattleAnimationFXData.CustomSFXCreatorMethod = static (sound, position) => SFXManager.CreateSFX(sound, position);
    }

    protected override void DespawnedCommon()
    {
        base.DespawnedCommon();
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    static void ReceiveCreateFX(ENetworkVFX fx, Vector3 position, float scale) => VFXManager.CreateFX(fx, position, null, scale);

    static void ReceiveCreateLoopFX(ENetworkVFX fx, Vector3 position, string family, string id) => VFXManager.CreateLoopFX(fx, position, new FxKey(family, id));

    static void ReceiveCreateLoopFXParented(ENetworkVFX fx, Vector3 offset, string family, string id, string parentUid, ECharacterAnchor anchor)
    {
        if (GetInstance(parentUid) is not { } unit) return;
        var parent = UnitNetworker.GetCharacterAnchor(parentUid, anchor).Live() ?? unit.Object;
        VFXManager.CreateLoopFX(fx, parent.Position + offset, new FxKey(family, id), parent);
    }

    static void ReceiveDeleteLoopFX(string family, string id) => VFXManager.RemoveLoopFX(new FxKey(family, id));

    static void ReceiveStartSound(int number, Vector3 position) => ReceiveStartSound(number, position, "", 0);

    static void ReceiveStartSound(int number, Vector3 position, string parameterName, float parameterValue) =>
        SFXManager.CreateSFX(new SoundEvent(EFmodEvent.At(number) ?? default), position, parameterName, parameterValue);
}
