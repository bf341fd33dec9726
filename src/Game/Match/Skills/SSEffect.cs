using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills.Charges;
using PawBrawl.Match.Skills.Formulas;
using PawBrawl.Match.Skills.Passives;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Skills.States;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Walking;
using PawBrawl.Online.Analytics;

namespace PawBrawl.Match.Skills;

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

    /// <param name="source">What it comes from: a fighter, a shot.</param>
    /// <param name="direction">Where it pushes; away from the source without it.</param>
    public void ApplyEffectIfTargeted(EntityNetworker? target, UnitNetworker? owner, SceneObject? source, Vector3 sourcePosition, EDamageSource damageSource, Vector3? direction)
    {
        if (IsTargeted(target)) ApplyEffect(target, owner, source, sourcePosition, damageSource, direction);
    }

    public void ApplyEffect(EntityNetworker? target, UnitNetworker? owner, SceneObject? source, Vector3 sourcePosition, EDamageSource damageSource, Vector3? direction)
    {
        if (target == null || !target.EnabledInHierarchy || !target.IsActiveForGameplay) target = null;
        var position = target != null ? target.Object.Position : sourcePosition;
        if (owner != null && owner.HasStateAuthority)
        {
            ApplyAmount(target, owner, damageSource);
            ApplyPassiveEffects(target as UnitNetworker, owner);
            foreach (var pickup in DropPickups) PickupManager.DropItem(pickup, Ashore(position, owner.Object.Position));
            if (target != null) SSPropertyModificator.ApplyControl(Control, target, owner, sourcePosition, direction);
            if (Invisibility is { SetInvisible: true, Duration: > 0 } && target is UnitNetworker hidden) hidden.UnitHider.StartHide(Invisibility.Duration, Invisibility.NearbyDistance);
            ApplyPlayerEffects(target as UnitNetworker, owner, source);
            if (ShotProjectile.Value != EProjectile.None) SkillSystemManager.ActionProjectile(ShotProjectile, owner, target, damageSource);
        }
        if (target is IDeposit deposit && owner != null && Effect is { Type: EEffectProperty.ReduceCrystal, Steal.StealAs: EEffectProperty.AddCrystal }) deposit.ShowHarvest(owner);
        // What does him good would give away who is hidden here; what hurts him brings him to light anyway.
        if (Effect.Type != EEffectProperty.Damage && target is UnitNetworker { UnitHider.IsFullyHidden: true }) return;
        Show(target, position, sourcePosition);
        SFXManager.CreateSFX(position, SFX);
    }

    /// <summary>A whole number, or a formula cut to one.</summary>
    /// <exception cref="FormatException">The text is neither.</exception>
    public int GetValue(string text, UnitNetworker? owner, UnitNetworker? target)
    {
        if (text.Length == 0 || text == "0") return 0;
        return FormulaVariables.Count == 0 ? int.Parse(text.Trim()) : (int)Formula.GetValue(text, FormulaVariables, owner, target);
    }

    void ApplyAmount(EntityNetworker? target, UnitNetworker owner, EDamageSource damageSource)
    {
        if (Effect.Type == EEffectProperty.None || target == null) return;
        int amount = GetValue(Effect.Value, owner, target as UnitNetworker);
        if (Effect.SuperCharge.Activated) amount += SuperCharge.GetSuperCharge(Effect.SuperCharge, owner);
        var steal = Effect.Steal;
        bool spills = steal is { Steal: true, StealAsPickup: true } && PickupManager.IsCrystalPickup(steal.Pickup);
        if (spills) amount = (int)MathF.Ceiling(owner.UnitProperties.GetProperty(EUnitProperty.CrystalStealAsPickup, (float)amount));
        int applied = SSPropertyModificator.Apply(Effect.Type, owner, target, amount, damageSource, Effect.DamageTypes);
        if (!steal.Steal) return;
        int stolen = (int)MathF.Ceiling(steal.StealFactor * applied);
        if (steal.StealAs != EEffectProperty.None) SSPropertyModificator.Apply(steal.StealAs, target, owner, stolen, damageSource, Effect.DamageTypes);
        if (spills) PickupManager.CreateCrystalDrop(target.Object.Position, stolen);
    }

    /// <summary>What falls where nobody walks would be lost: it comes back towards its owner.</summary>
    static Vector3 Ashore(Vector3 place, Vector3 owner)
    {
        const float c_Above = 10, c_Below = 0.2f, c_Back = 0.2f;
        const int c_Steps = 10;
        for (int i = 0; i < c_Steps && Cast.Down(place.Up(c_Above), c_Above + c_Below, AWMask.NotAutoJumpable); i++) place = Vector3.Lerp(place, owner, c_Back);
        return place;
    }

    void ApplyPassiveEffects(UnitNetworker? target, UnitNetworker owner)
    {
        if (target == null) return;
        foreach (var passive in PassiveEffects)
        {
            if (passive.Duration == 0) TQLog.Error($"Passive effect {passive.PassiveEff} Duration is set to 0");
            else PassiveEffectManager.ApplyPassiveEffect(target, passive.PassiveEff, passive.Duration);
            var performance = owner.VoduzMaster.Live()?.PerformanceTracker;
            if (passive.PerformanceTrackerBuff) Count(EPTStat.DurationBuff, EDurationType.Buff);
            if (passive.PerformanceTrackerDebuff) Count(EPTStat.DurationDebuff, EDurationType.Debuff);

            void Count(EPTStat stat, EDurationType type)
            {
                performance?.Add(stat, passive.Duration, reportToVoduzMaster: false);
                AnalyticsNetworker.AddDuration(owner.VoduzMaster, owner.Unit, type, passive.Duration);
            }
        }
    }

    void ApplyPlayerEffects(UnitNetworker? target, UnitNetworker owner, SceneObject? source)
    {
        if (target == null) return;
        foreach (var effect in OwnerPlayerEffect) effect.ApplyEffect(owner.VoduzMaster, target.VoduzMaster, source);
    }

    void Show(EntityNetworker? target, Vector3 position, Vector3 sourcePosition)
    {
        foreach (var fx in VFX)
        {
            bool isImpact = fx.IsImpactFX && position != sourcePosition;
            VFXManager.CreateVFX(isImpact ? (position + sourcePosition) / 2 : position, fx, target, isImpact ? (sourcePosition - position).NormalizedSafe() : null);
        }
    }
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
