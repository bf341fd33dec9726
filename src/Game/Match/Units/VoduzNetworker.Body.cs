using System.Numerics;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Walking;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Units;

/// <summary>Its body, and what the host does with it. Where it walks by itself is the pilots' business.</summary>
public sealed partial class VoduzNetworker
{
    const string c_ColliderName = "DetectorCollider";

    AWCollider? m_DetectorCollider;

    /// <summary>It was put elsewhere. On the programs that move it: the host's and its player's.</summary>
    public event Action? OnTeleported;

    /// <summary>On every peer: a buddy stands behind a barrier, which comes first.</summary>
    internal event Action<UnitNetworker, UnitNetworker>? OnBarrierPlanted;

    /// <summary>How fast its body moves on the host.</summary>
    [Networked] public partial Vector3 Velocity { get; private set; }

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.StateAuthority | ENetworkRole.InputAuthority)] public partial void RPC_SetFreezClient(bool freezEnable);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.StateAuthority | ENetworkRole.InputAuthority)] public partial void RPC_Teleport(Vector3 pos);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All, OnTick = true)] public partial void RPC_MoveOFF(bool moveOff);

    /// <summary>A buddy and its allies walk through its barrier.</summary>
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All, OnTick = true)] public partial void RPC_FlommphBarrierCollision(string ridazovBarrierUID, string buddyUID);

    public override bool IsImmobile => base.IsImmobile || World.Clock.SinceSceneLoad < Orders.HoldsStillUntil;
    public override AWCollider? DetectorCollider => m_DetectorCollider;
    public override Navigator? GetNavigator() => VoduzManager != null ? VoduzManager.Navigator : null;

    public override void AttachObjectToGeometrie(SceneObject o)
    {
        var turn = o.LocalRotation;
        o.SetParent(Anchors.Live()?.GetAnchor(ECharacterAnchor.Feet).Live() ?? Geometrie);
        o.LocalRotation = turn;
    }

    protected override void UpdateNetworkRemote()
    {
        base.UpdateNetworkRemote();
        Velocity = Navigator?.RigidBody.Velocity ?? Vector3.Zero;
    }

    void FindBody()
    {
        VoduzManager.Navigator.DisableDirectionSmoother();
        VoduzManager.Navigator.NetworkAnimator = NetworkAnimator;
        m_DetectorCollider = Object.Find(c_ColliderName)?.Get<AWCollider>();
        if (m_DetectorCollider.IsValid("VoduzNetworker.DetectorCollider")) (m_DetectorCollider!.Networker, m_DetectorCollider.ActionWorldObject) = (this, ActionWorldObject);
    }

    void ReceiveSetFreezClient(bool freezEnable) => Navigator?.SetFreezMode(freezEnable);

    void ReceiveTeleport(Vector3 pos)
    {
        if (Navigator is not { } navigator) return;
        navigator.RigidBody.Velocity = Vector3.Zero;
        navigator.RigidBody.Teleport(pos);
        OnTeleported?.Invoke();
    }

    void ReceiveMoveOFF(bool moveOff)
    {
        if (HasStateAuthority || HasInputAuthority) Navigator?.SetMoveOFF(moveOff);
    }

    void ReceiveFlommphBarrierCollision(string ridazovBarrierUID, string buddyUID)
    {
        if (GetInstance<UnitNetworker>(ridazovBarrierUID) is { } barrier && GetInstance<UnitNetworker>(buddyUID) is { } buddy)
            OnBarrierPlanted?.Invoke(barrier, buddy);
    }
}
