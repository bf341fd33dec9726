using PawBrawl.Match.Rules;

namespace PawBrawl.Match.SkillFiles;

/// <summary>How a passive effect is seen and heard.</summary>
[Settings]
public sealed class SSPassiveEffectFeedbacks
{
    public SelectorENetworkVFX OnTargetAtStart { get; set; } = new();

    /// <summary>Stays as long as the effect.</summary>
    public SelectorENetworkVFX OnTargetContinue { get; set; } = new();
    public SelectorENetworkVFX OnTargetAtEnd { get; set; } = new();
    public ECharacterAnchor Anchor { get; set; }

    /// <summary>Heard as long as it lasts, when it takes a blow, and when it is over.</summary>
    public SoundEvent ContinueSFX { get; set; }
    public SoundEvent HitSFX { get; set; }
    public SoundEvent EndSFX { get; set; }

    public bool IsEmpty => OnTargetAtStart.Value == ENetworkVFX.None && OnTargetContinue.Value == ENetworkVFX.None && OnTargetAtEnd.Value == ENetworkVFX.None;
}
