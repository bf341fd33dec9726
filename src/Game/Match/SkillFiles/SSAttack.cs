using PawBrawl.Engine.Content;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.SkillFiles;

/// <summary>The basic action of a fighter: a blow, a shot, an entry. Each start has a copy.</summary>
public sealed partial class SSAttack : DataAsset
{
    Action? m_OnAttackRelease;

    public float DelayBeforeStart { get; set; }

    /// <summary>How far it reaches, and how far a shot without a target flies.</summary>
    public float Range { get; set; } = 4;

    /// <summary>Attacks a second.</summary>
    public float AttackRate { get; set; } = 1;
    public SSAnimation Animation { get; set; } = new();
    public bool DontResetAnimationAtEnd { get; set; }

    /// <summary>It lands when the movement says so, by its event "Hit", instead of after a fixed time.</summary>
    public bool OnHit { get; set; }

    /// <summary>An avatar's weapon looks different once it has landed: the ball is gone.</summary>
    public bool UseWeaponAlternative { get; set; }

    /// <summary>Seconds from landing until the fighter is free again.</summary>
    public float ReleaseDelay { get; set; }
    public List<SSEffect> Effects { get; set; } = [];
    public SelectorEProjectile ShotProjectile { get; set; } = new();
    public List<SSAttackAction> ExtraActions { get; set; } = [];
    public SoundEvent[] SFX { get; set; } = [];
    public float AnimationSpeedFactor { get; set; } = 1;

    public SSAttack Copy()
    {
        var copy = (SSAttack)MemberwiseClone();
        copy.m_OnAttackRelease = null;
        return copy;
    }

    /// <summary>Called when the fighter of this copy is free again; never when a newer attack came before.</summary>
    public void OnAttackRelease(Action released) => m_OnAttackRelease += released;

    internal void FireRelease() => m_OnAttackRelease?.Invoke();
}
