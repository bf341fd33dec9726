using System.Numerics;
using PawBrawl.Match.Control;
using PawBrawl.Match.Fighters.Abilities;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Networked;

/// <summary>What its player wants it to do, and whether the host lets it.</summary>
public sealed partial class VoduzNetworker
{
    /// <summary>On the host: what the player wants, once it is allowed.</summary>
    public event Action<EVoduzActionInput>? OnActionInput;
    public event Action<Vector2>? OnMoveInput, OnActionTargeting;
    public event Action? OnActionReleaseTarget;
    public event Action<EntityNetworker>? OnActionTapTarget;

    /// <summary>On the player's own program, when the host refuses what was shown already.</summary>
    public event Action<EButtonInput, EVoduzActionInput>? OnActionRollback;

    /// <summary>What its main button does is another thing now.</summary>
    public event Action? OnVoduzActionChange;

    [Networked(Changed = nameof(RefreshVoduzAction))] public partial EVoduzActionInput VoduzAction { get; set; }

    [Rpc(ENetworkRole.InputAuthority, ENetworkRole.StateAuthority)] public partial void RPC_VoduzActionInput(EButtonInput button, EVoduzActionInput input);
    [Rpc(ENetworkRole.InputAuthority, ENetworkRole.StateAuthority)] public partial void RPC_VoduzActionInputTargeting(Vector2 direction);
    [Rpc(ENetworkRole.InputAuthority, ENetworkRole.StateAuthority)] public partial void RPC_VoduzActionInputReleaseTarget();
    [Rpc(ENetworkRole.InputAuthority, ENetworkRole.StateAuthority)] public partial void RPC_InputTapTarget(string networkerID);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.InputAuthority)] public partial void RPC_VoduzActionInputRollback(EButtonInput button, EVoduzActionInput action);

    /// <summary>On the host.</summary>
    public PBVoduzController? VoduzController { get; private set; }

    /// <summary>On the player's own program.</summary>
    internal AttackPrediction AttackPrediction { get; private set; } = null!;

    /// <summary>Its own player stops it as soon as he attacks, before the host says so.</summary>
    public override bool IsImmobile => base.IsImmobile || AttackPrediction.HoldsStill;

    internal void FireActionInput(EVoduzActionInput input) => OnActionInput?.Invoke(input);
    internal void FireMoveInput(Vector2 direction) => OnMoveInput?.Invoke(direction);
    internal void FireActionTargeting(Vector2 direction) => OnActionTargeting?.Invoke(direction);
    internal void FireActionReleaseTarget() => OnActionReleaseTarget?.Invoke();
    internal void FireActionTapTarget(EntityNetworker entity) => OnActionTapTarget?.Invoke(entity);

    void RefreshVoduzAction() => OnVoduzActionChange?.Invoke();

    void ReceiveVoduzActionInput(EButtonInput button, EVoduzActionInput input)
    {
        if (IsStoped || input is not (EVoduzActionInput.Attack or EVoduzActionInput.Ultimate)) return;
        if (input == EVoduzActionInput.Ultimate) Charge.ForgetGesture();
        VoduzController?.VoduzAction(button, input);
    }

    /// <summary>A client may not reach further by sending a longer direction.</summary>
    void ReceiveVoduzActionInputTargeting(Vector2 direction)
    {
        if (IsStoped || !float.IsFinite(direction.X) || !float.IsFinite(direction.Y)) return;
        VoduzController?.VoduzActionTargeting(direction.LengthSquared() > 1 ? Vector2.Normalize(direction) : direction);
    }

    void ReceiveVoduzActionInputReleaseTarget()
    {
        if (!IsStoped) VoduzController?.VoduzActionReleaseTarget();
    }

    void ReceiveInputTapTarget(string networkerID)
    {
        if (IsStoped) return;
        if (GetInstance<EntityNetworker>(networkerID) is { } entity) VoduzController?.VoduzActionTapTarget(entity);
        else TQLog.Warning("Networker not found on TapInput", this);
    }

    void ReceiveVoduzActionInputRollback(EButtonInput button, EVoduzActionInput action)
    {
        AttackPrediction.TakeBack();
        OnActionRollback?.Invoke(button, action);
    }
}
