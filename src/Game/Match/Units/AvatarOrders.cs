using System.Numerics;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Units;

/// <summary>What an avatar's player wants it to do, and whether the host lets it.</summary>
public sealed partial class AvatarOrders : AvatarPart
{
    public event Action<EVoduzActionInput>? OnActionInput;
    public event Action<Vector2>? OnMoveInput, OnActionTargeting;
    public event Action? OnActionReleaseTarget, OnVoduzActionChange;
    public event Action<EntityNetworker>? OnActionTapTarget;
    public event Action<EButtonInput, EVoduzActionInput>? OnActionRollback;

    /// <summary>What its main button does.</summary>
    [Networked(Changed = nameof(RefreshVoduzAction))] public partial EVoduzActionInput VoduzAction { get; set; }

    [Rpc(ENetworkRole.InputAuthority, ENetworkRole.StateAuthority)] public partial void RPC_VoduzActionInput(EButtonInput button, EVoduzActionInput input);
    [Rpc(ENetworkRole.InputAuthority, ENetworkRole.StateAuthority)] public partial void RPC_VoduzActionInputTargeting(Vector2 direction);
    [Rpc(ENetworkRole.InputAuthority, ENetworkRole.StateAuthority)] public partial void RPC_VoduzActionInputReleaseTarget();
    [Rpc(ENetworkRole.InputAuthority, ENetworkRole.StateAuthority)] public partial void RPC_InputTapTarget(string networkerID);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.InputAuthority)] public partial void RPC_VoduzActionInputRollback(EButtonInput button, EVoduzActionInput action);

    /// <summary>On the host.</summary>
    public PBVoduzController? VoduzController => field ??= HasStateAuthority ? new(Avatar) : null;

    /// <summary>On the player's own program: it stops as soon as he attacks, before the host says so.</summary>
    internal double HoldsStillUntil { get; set; }

    internal void FireActionInput(EVoduzActionInput input) => OnActionInput?.Invoke(input);
    internal void FireMoveInput(Vector2 direction) => OnMoveInput?.Invoke(direction);
    internal void FireActionTargeting(Vector2 direction) => OnActionTargeting?.Invoke(direction);
    internal void FireActionReleaseTarget() => OnActionReleaseTarget?.Invoke();
    internal void FireActionTapTarget(EntityNetworker entity) => OnActionTapTarget?.Invoke(entity);

    void RefreshVoduzAction() => OnVoduzActionChange?.Invoke();

    void ReceiveVoduzActionInput(EButtonInput button, EVoduzActionInput input)
    {
        if (!Avatar.MayAct || input is not (EVoduzActionInput.Attack or EVoduzActionInput.Ultimate)) return;
        if (input == EVoduzActionInput.Ultimate) Avatar.Charge.ForgetGesture();
        VoduzController?.VoduzAction(button, input);
    }

    /// <summary>A client may not reach further by sending a longer direction.</summary>
    void ReceiveVoduzActionInputTargeting(Vector2 direction)
    {
        if (!Avatar.MayAct || !float.IsFinite(direction.X) || !float.IsFinite(direction.Y)) return;
        VoduzController?.VoduzActionTargeting(direction.LengthSquared() > 1 ? Vector2.Normalize(direction) : direction);
    }

    void ReceiveVoduzActionInputReleaseTarget()
    {
        if (Avatar.MayAct) VoduzController?.VoduzActionReleaseTarget();
    }

    void ReceiveInputTapTarget(string networkerID)
    {
        if (!Avatar.MayAct) return;
        if (GetInstance<EntityNetworker>(networkerID) is { } entity) VoduzController?.VoduzActionTapTarget(entity);
        else TQLog.Info("Networker not found on TapInput", this);
    }

    void ReceiveVoduzActionInputRollback(EButtonInput button, EVoduzActionInput action) => OnActionRollback?.Invoke(button, action);
}

public static class AvatarOrdersNames
{
    extension(VoduzNetworker avatar)
    {
        /// <summary>What its main button does.</summary>
        public EVoduzActionInput VoduzAction { get => avatar.Orders.VoduzAction; set => avatar.Orders.VoduzAction = value; }

        /// <summary>On the host.</summary>
        public PBVoduzController? VoduzController => avatar.Orders.VoduzController;

        public void RPC_VoduzActionInput(EButtonInput button, EVoduzActionInput input) => avatar.Orders.RPC_VoduzActionInput(button, input);
        public void RPC_VoduzActionInputTargeting(Vector2 direction) => avatar.Orders.RPC_VoduzActionInputTargeting(direction);
        public void RPC_VoduzActionInputReleaseTarget() => avatar.Orders.RPC_VoduzActionInputReleaseTarget();
        public void RPC_InputTapTarget(string networkerID) => avatar.Orders.RPC_InputTapTarget(networkerID);
        public void RPC_VoduzActionInputRollback(EButtonInput button, EVoduzActionInput action) => avatar.Orders.RPC_VoduzActionInputRollback(button, action);
    }
}
