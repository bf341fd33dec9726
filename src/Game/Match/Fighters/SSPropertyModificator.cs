using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Online.Analytics;

namespace PawBrawl.Match.Fighters;

/// <summary>Turns amounts into changes of those they are meant for. Runs where the owner's state is decided.</summary>
public static class SSPropertyModificator
{
    const float c_RangedDamageDistance = 4;

    /// <returns>The amount applied. A damage counts whole, whatever a shield takes of it.</returns>
    public static int Apply(EEffectProperty property, EntityNetworker? owner, EntityNetworker? target, int amount, EDamageSource source, EDamageType[] damageTypes)
    {
        if (amount <= 0 || target == null) return 0;
        if (property == EEffectProperty.ReduceCrystal) return target is IDeposit mined ? Mine(mined, owner, amount) : ReduceCrystal(target, amount);
        if (property == EEffectProperty.AddCrystal && target is IDeposit deposit)
        {
            deposit.CollectCrystal(-amount);
            return amount;
        }
        if (target is not UnitNetworker unit) return 0;
        switch (property)
        {
            case EEffectProperty.Damage:
                AddDamage(unit, owner, amount, source, damageTypes);
                return amount;
            case EEffectProperty.Heal: return AddHeal(unit, owner, amount);
            case EEffectProperty.AddCrystal:
                if (unit.PBType is not (EPBType.Avatar or EPBType.Buddy)) return 0;
                unit.AddCrystal(amount, harvested: owner is { PBType: EPBType.Crystal }, ignoreStats: false);
                return amount;
            case EEffectProperty.AddShield: return Raise(unit.Shield, unit.Shield = Math.Min(unit.Shield + amount, unit.ShieldMax));
            case EEffectProperty.AddHPMax: return Raise(unit.LifeMax, unit.LifeMax = Math.Max(unit.LifeMax + amount, 1));
            case EEffectProperty.AddShieldMax: return Raise(unit.ShieldMax, unit.ShieldMax = Math.Max(unit.ShieldMax + amount, 0));
            case EEffectProperty.AddUltimateCharge when unit is VoduzNetworker avatar:
                avatar.UltimateChargeAddBonus += amount;
                return amount;
            default: return 0;
        }
    }

    /// <summary>The owner's strength and the target's resistance change how long it lasts.</summary>
    public static void ApplyControl(SSControl control, EntityNetworker? target, EntityNetworker? owner, Vector3 sourcePosition, Vector3? direction)
    {
        if (control.Value <= 0 || target is not UnitNetworker { PBType: EPBType.Avatar or EPBType.Buddy } unit) return;
        float value = owner is UnitNetworker attacker ? attacker.UnitProperties.GetProperty(EUnitProperty.CCApplyied, control.Value) : control.Value;
        value = unit.UnitProperties.GetProperty(EUnitProperty.CCReceived, value);
        unit.FighterStateMachine?.ApplyControl(control with { Value = value }, sourcePosition, owner, direction);
        if (owner is not UnitNetworker source) return;
        source.PerformanceTracker?.Add(EPTStat.DurationHardCC, value, reportToVoduzMaster: true);
        AnalyticsNetworker.AddDuration(source.VoduzMaster, source.Unit, EDurationType.CC, value);
    }

    static void AddDamage(UnitNetworker target, EntityNetworker? owner, int amount, EDamageSource source, EDamageType[] types)
    {
        if (owner != null && Vector2.Distance(target.Object.Position.XZ(), owner.Object.Position.XZ()) > c_RangedDamageDistance) types = [.. types, EDamageType.Ranged];
        target.ApplyDamage(amount, owner as UnitNetworker, source, types);
    }

    /// <summary>Nothing heals who is knocked out: a blow that steals life may land after its owner fell.</summary>
    static int AddHeal(UnitNetworker target, EntityNetworker? owner, int amount)
    {
        float old = target.Life;
        if (target.Killed || old <= 0) return 0;
        target.Life = Math.Min(old + amount, target.LifeMax);
        int gained = (int)(target.Life - (int)old);
        if (gained <= 0) return gained;
        target.RPC_HealMe(gained);
        if (owner is not { PBType: EPBType.Item }) AnalyticsNetworker.LogCount(target.VoduzMaster, target.Unit, ECountType.HealthRecovered, gained, target.LastAlivePosition);
        var credited = owner is { PBType: EPBType.Item } ? target : owner as UnitNetworker;
        // A unit without a tracker of its own, such as a totem, heals on its master's account.
        (credited.Live()?.PerformanceTracker ?? credited.Live()?.VoduzMaster.Live()?.PerformanceTracker)?.Add(EPTStat.Heal, gained, reportToVoduzMaster: true);
        return gained;
    }

    static int ReduceCrystal(EntityNetworker target, int amount)
    {
        if (target is not UnitNetworker unit) return 0;
        int taken = Math.Min(amount, unit.CrystalCount);
        unit.ReduceCrystal(taken, dropOnGround: false);
        return taken;
    }

    static int Mine(IDeposit deposit, EntityNetworker? owner, int amount)
    {
        if (owner is UnitNetworker miner) amount = miner.UnitProperties.GetProperty(EUnitProperty.CrystalCollect, amount);
        amount = Math.Min(amount, deposit.Capacity);
        deposit.CollectCrystal(amount);
        return amount;
    }

    static int Raise(float was, float now) => (int)(now - was);
}
