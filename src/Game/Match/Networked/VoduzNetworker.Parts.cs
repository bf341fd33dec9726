namespace PawBrawl.Match.Networked;

/// <summary>Its parts: networked components of their own on the same object, known also after its end. Their events have names here too.</summary>
public sealed partial class VoduzNetworker
{
    public AvatarCharge Charge => ReferenceEquals(field, null) ? field = Get<AvatarCharge>()! : field;
    public AvatarHand Hand => ReferenceEquals(field, null) ? field = Get<AvatarHand>()! : field;
    public AvatarTalk Talk => ReferenceEquals(field, null) ? field = Get<AvatarTalk>()! : field;

    public event Action<float>? OnUltimateChargeChanged { add => Charge.OnUltimateChargeChanged += value; remove => Charge.OnUltimateChargeChanged -= value; }
    public event Action? OnUltimateChange { add => Charge.OnUltimateChange += value; remove => Charge.OnUltimateChange -= value; }

    /// <summary>On the host, when it is let go.</summary>
    public event Action? OnUltimateUse { add => Charge.OnUltimateUse += value; remove => Charge.OnUltimateUse -= value; }

    public override void InitializePerformanceTracker()
    {
        base.InitializePerformanceTracker();
        Charge.FollowDeeds(PerformanceTracker!);
    }
}
