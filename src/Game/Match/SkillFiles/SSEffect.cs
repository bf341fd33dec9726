using PawBrawl.Data.Creatures;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;

namespace PawBrawl.Match.SkillFiles;

/// <summary>
/// What a skill does to one it reaches. The host of its owner changes the match; what is seen and heard comes on every
/// peer that runs the skill.
/// </summary>
[Settings]
public sealed class SSEffect
{
    public string Name { get; set; } = "";

    /// <summary>Whom it touches; <see cref="EPBType.None"/> lets it happen where nobody was reached.</summary>
    public EPBType[] Targets { get; set; } = [];
    public SSApplyEffect Effect { get; set; } = new();
    public SSControl Control { get; set; } = new();
    public SelectorEProjectile ShotProjectile { get; set; } = new();
    public SSInvisibility Invisibility { get; set; } = new();
    public List<FormulaVariable> FormulaVariables { get; set; } = [];
    public List<SSApplyPassiveEffect> PassiveEffects { get; set; } = [];
    public List<SelectorEPickup> DropPickups { get; set; } = [];
    public List<SSPlayerEffect> OwnerPlayerEffect { get; set; } = [];
    public List<SSFX> VFX { get; set; } = [];
    public SoundEvent[] SFX { get; set; } = [];

    /// <summary>There is something to be seen or heard of it.</summary>
    internal bool IsPerceived => VFX.Count > 0 || SFX.Length > 0 || Effect.Type == EEffectProperty.ReduceCrystal;

    public bool IsTargeted(EntityNetworker? target) => Array.IndexOf(Targets, target != null ? target.PBType : EPBType.None) >= 0;
}

/// <summary>An amount, and what it changes.</summary>
[Settings]
public sealed class SSApplyEffect
{
    public EEffectProperty Type { get; set; }

    /// <summary>A whole number or a formula.</summary>
    public string Value { get; set; } = "";
    public SSSteal Steal { get; set; } = new();
    public SSSuperChargeEffect SuperCharge { get; set; } = new();
    public EDamageType[] DamageTypes { get; set; } = [];
}

/// <summary>What the owner gets of it.</summary>
[Settings]
public sealed class SSSteal
{
    public bool Steal { get; set; }
    public EEffectProperty StealAs { get; set; }
    public float StealFactor { get; set; }

    /// <summary>It falls to the ground as pickups.</summary>
    public bool StealAsPickup { get; set; }
    public SelectorEPickup Pickup { get; set; } = new();
}

[Settings]
public sealed class SSInvisibility
{
    public bool SetInvisible { get; set; }

    /// <summary>Seconds.</summary>
    public float Duration { get; set; }

    /// <summary>Enemies nearer than this still see the unit.</summary>
    public int NearbyDistance { get; set; }
}

[Settings]
public sealed class SSApplyPassiveEffect
{
    public SelectorEPassiveEffect PassiveEff { get; set; } = new();

    /// <summary>Seconds.</summary>
    public float Duration { get; set; }

    /// <summary>Counts in the owner's performance as a help or as a hindrance.</summary>
    public bool PerformanceTrackerBuff { get; set; }
    public bool PerformanceTrackerDebuff { get; set; }
}
