using System.Numerics;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.Passives;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Skills.Charges;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Match.Walking;
using PawBrawl.Online.Analytics;

namespace PawBrawl.Match.Skills;

/// <summary>
/// A skill does to one it reaches what its file says. The host of its owner changes the match; what is seen and heard comes
/// on every peer that runs the skill.
/// </summary>
public static class SkillEffects
{
    extension(SSEffect effect)
    {
        /// <param name="source">What it comes from: a fighter, a shot.</param>
        /// <param name="direction">Where it pushes; away from the source without it.</param>
        public void ApplyEffectIfTargeted(EntityNetworker? target, UnitNetworker? owner, SceneObject? source, Vector3 sourcePosition, EDamageSource damageSource, Vector3? direction)
        {
            if (effect.IsTargeted(target)) effect.ApplyEffect(target, owner, source, sourcePosition, damageSource, direction);
        }

        public void ApplyEffect(EntityNetworker? target, UnitNetworker? owner, SceneObject? source, Vector3 sourcePosition, EDamageSource damageSource, Vector3? direction)
        {
            if (target == null || !target.EnabledInHierarchy || !target.IsActiveForGameplay) target = null;
            var position = target != null ? target.Object.Position : sourcePosition;
            if (owner != null && owner.HasStateAuthority)
            {
                ApplyAmount(effect, target, owner, damageSource);
                ApplyPassiveEffects(effect, target as UnitNetworker, owner);
                foreach (var pickup in effect.DropPickups) PickupManager.DropItem(pickup, Ashore(position, owner.Object.Position));
                if (target != null) SSPropertyModificator.ApplyControl(effect.Control, target, owner, sourcePosition, direction);
                if (effect.Invisibility is { SetInvisible: true, Duration: > 0 } invisibility && target is UnitNetworker hidden) hidden.UnitHider.StartHide(invisibility.Duration, invisibility.NearbyDistance);
                ApplyPlayerEffects(effect, target as UnitNetworker, owner, source);
                if (effect.ShotProjectile.Value != EProjectile.None) SkillSystemManager.ActionProjectile(effect.ShotProjectile, owner, target, damageSource);
            }
            if (target is IDeposit deposit && owner != null && effect.Effect is { Type: EEffectProperty.ReduceCrystal, Steal.StealAs: EEffectProperty.AddCrystal }) deposit.ShowHarvest(owner);
            // Effects other than damage would give away a unit that is hidden from this player. Damage reveals it anyway.
            if (effect.Effect.Type != EEffectProperty.Damage && target is UnitNetworker { UnitHider.IsFullyHidden: true }) return;
            Show(effect, target, position, sourcePosition);
            SFXManager.CreateSFX(position, effect.SFX, HeroOf(owner, target));
        }

        /// <summary>A whole number, or a formula cut to one.</summary>
        /// <exception cref="FormatException">The text is neither.</exception>
        public int GetValue(string text, UnitNetworker? owner, UnitNetworker? target)
        {
            if (text.Length == 0 || text == "0") return 0;
            return effect.FormulaVariables.Count == 0 ? int.Parse(text.Trim()) : (int)Formula.GetValue(text, effect.FormulaVariables, owner, target);
        }
    }

    /// <summary>Whom it concerns: the player himself when it hits him, else who did it.</summary>
    static SceneObject? HeroOf(UnitNetworker? owner, EntityNetworker? target) =>
        target is VoduzNetworker { IsLocalPlayer: true } || owner == null ? (target as UnitNetworker).Live()?.Hero : owner.Hero;

    static void ApplyAmount(SSEffect effect, EntityNetworker? target, UnitNetworker owner, EDamageSource damageSource)
    {
        var change = effect.Effect;
        if (change.Type == EEffectProperty.None || target == null) return;
        int amount = effect.GetValue(change.Value, owner, target as UnitNetworker);
        if (change.SuperCharge.Activated) amount += SuperCharge.GetSuperCharge(change.SuperCharge, owner);
        var steal = change.Steal;
        bool spills = steal is { Steal: true, StealAsPickup: true } && PickupManager.IsCrystalPickup(steal.Pickup);
        if (spills) amount = (int)MathF.Ceiling(owner.UnitProperties.GetProperty(EUnitProperty.CrystalStealAsPickup, (float)amount));
        int applied = SSPropertyModificator.Apply(change.Type, owner, target, amount, damageSource, change.DamageTypes);
        if (!steal.Steal) return;
        int stolen = (int)MathF.Ceiling(steal.StealFactor * applied);
        if (steal.StealAs != EEffectProperty.None) SSPropertyModificator.Apply(steal.StealAs, target, owner, stolen, damageSource, change.DamageTypes);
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

    static void ApplyPassiveEffects(SSEffect effect, UnitNetworker? target, UnitNetworker owner)
    {
        if (target == null) return;
        foreach (var passive in effect.PassiveEffects)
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

    static void ApplyPlayerEffects(SSEffect effect, UnitNetworker? target, UnitNetworker owner, SceneObject? source)
    {
        if (target == null) return;
        foreach (var onPlayer in effect.OwnerPlayerEffect) onPlayer.ApplyEffect(owner.VoduzMaster, target.VoduzMaster, source);
    }

    static void Show(SSEffect effect, EntityNetworker? target, Vector3 position, Vector3 sourcePosition)
    {
        foreach (var fx in effect.VFX)
        {
            bool isImpact = fx.IsImpactFX && position != sourcePosition;
            VFXManager.CreateVFX(isImpact ? (position + sourcePosition) / 2 : position, fx, target, isImpact ? (sourcePosition - position).NormalizedSafe() : null);
        }
    }
}
