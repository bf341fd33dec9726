using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;

namespace PawBrawl.Match.Units;

/// <summary>Its parts: networked components of their own on the same object, known also after its end. Their events have names here too.</summary>
public sealed partial class VoduzNetworker
{
    public AvatarBuddies Buddies => Part(ref field);
    public AvatarCharge Charge => Part(ref field);
    public AvatarFall Fall => Part(ref field);
    public AvatarHand Hand => Part(ref field);
    public AvatarOrders Orders => Part(ref field);
    public AvatarTalk Talk => Part(ref field);

    /// <summary>On the host: its player asks something of that buddy, whether it will do it or not.</summary>
    public event Action<EUnitType>? OnBuddyInput { add => Buddies.OnBuddyInput += value; remove => Buddies.OnBuddyInput -= value; }

    /// <summary>On every peer.</summary>
    public event Action? OnInvokerViewChange { add => Buddies.OnInvokerViewChange += value; remove => Buddies.OnInvokerViewChange -= value; }

    /// <summary>On the host, when it gets other buddies.</summary>
    public event Action? OnBuddyTeamChange { add => Buddies.OnBuddyTeamChange += value; remove => Buddies.OnBuddyTeamChange -= value; }

    public event Action<float>? OnUltimateChargeChanged { add => Charge.OnUltimateChargeChanged += value; remove => Charge.OnUltimateChargeChanged -= value; }
    public event Action? OnUltimateChange { add => Charge.OnUltimateChange += value; remove => Charge.OnUltimateChange -= value; }

    /// <summary>On the host, when it is let go.</summary>
    public event Action? OnUltimateUse { add => Charge.OnUltimateUse += value; remove => Charge.OnUltimateUse -= value; }

    /// <summary>On every peer, when it falls and when it fights again.</summary>
    public event Action? OnKO { add => Fall.OnKO += value; remove => Fall.OnKO -= value; }
    public event Action? OnRespawn { add => Fall.OnRespawn += value; remove => Fall.OnRespawn -= value; }

    /// <summary>Its weapon is put away for a while, or back in hand.</summary>
    public event Action<bool>? OnWeaponEnabled { add => Hand.OnWeaponEnabled += value; remove => Hand.OnWeaponEnabled -= value; }

    /// <summary>On the host: what the player wants, once it is allowed.</summary>
    public event Action<EVoduzActionInput>? OnActionInput { add => Orders.OnActionInput += value; remove => Orders.OnActionInput -= value; }
    public event Action<Vector2>? OnMoveInput { add => Orders.OnMoveInput += value; remove => Orders.OnMoveInput -= value; }
    public event Action<Vector2>? OnActionTargeting { add => Orders.OnActionTargeting += value; remove => Orders.OnActionTargeting -= value; }
    public event Action? OnActionReleaseTarget { add => Orders.OnActionReleaseTarget += value; remove => Orders.OnActionReleaseTarget -= value; }
    public event Action<EntityNetworker>? OnActionTapTarget { add => Orders.OnActionTapTarget += value; remove => Orders.OnActionTapTarget -= value; }

    /// <summary>On the player's own program, when the host refuses what was shown already.</summary>
    public event Action<EButtonInput, EVoduzActionInput>? OnActionRollback { add => Orders.OnActionRollback += value; remove => Orders.OnActionRollback -= value; }

    /// <summary>What its main button does is another thing now.</summary>
    public event Action? OnVoduzActionChange { add => Orders.OnVoduzActionChange += value; remove => Orders.OnVoduzActionChange -= value; }

    public override void InitializePerformanceTracker()
    {
        base.InitializePerformanceTracker();
        Charge.FollowDeeds(PerformanceTracker!);
    }

    protected override void FireKilled()
    {
        base.FireKilled();
        Fall.KillVoduz();
    }

    protected override void FireRevived()
    {
        base.FireRevived();
        Fall.End();
    }

    T Part<T>(ref T? known) where T : AvatarPart => ReferenceEquals(known, null) ? known = Get<T>()! : known;
}
