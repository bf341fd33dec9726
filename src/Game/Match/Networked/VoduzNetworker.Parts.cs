using PawBrawl.Data.Creatures;

namespace PawBrawl.Match.Networked;

/// <summary>Its parts: networked components of their own on the same object, known also after its end. Their events have names here too.</summary>
public sealed partial class VoduzNetworker
{
    public AvatarBuddies Buddies => Part(ref field);
    public AvatarCharge Charge => Part(ref field);
    public AvatarHand Hand => Part(ref field);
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

    public override void InitializePerformanceTracker()
    {
        base.InitializePerformanceTracker();
        Charge.FollowDeeds(PerformanceTracker!);
    }

    T Part<T>(ref T? known) where T : AvatarPart => ReferenceEquals(known, null) ? known = Get<T>()! : known;
}
