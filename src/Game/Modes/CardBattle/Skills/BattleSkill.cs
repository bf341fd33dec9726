using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Fighters;
using PawBrawl.Modes.CardBattle.Statuses;

namespace PawBrawl.Modes.CardBattle.Skills;

/// <summary>What a skill does to those it has reached. A class named like a skill of the sheets takes its place.</summary>
public abstract class BattleSkill(BattleCharacterData caster, BattleCharacterSkillsRSD row, BattleSkill.ESingleTargetType targetType)
{
    const float c_Here = 0.00001f;

    /// <summary>Whom a skill picks that strikes only one.</summary>
    public enum ESingleTargetType
    {
        Closest, Frontest,
    }

    public ESingleTargetType TargetType { get; } = targetType;
    public BattleCharacterSkillsRSD SkillRSD { get; } = row;
    public BattleCharacterData Caster { get; } = caster;

    public virtual float Damage => SkillRSD.ComputeDamage(Caster.CharacterRSD);

    public virtual void ApplySkill(List<BattleCharacterData> targets)
    {
        if (SkillRSD.Type == EBuddySkillType.MeleeAOE)
            foreach (var target in targets) ApplySkillSingleTarget(target);
        else if (FilterBuddies(targets) is { } picked) ApplySkillSingleTarget(picked);
    }

    /// <summary>None of none; of equal ones the first.</summary>
    public virtual BattleCharacterData? FilterBuddies(List<BattleCharacterData> targets) =>
        TargetType == ESingleTargetType.Frontest ? FilterBuddiesWithFrontest(targets) : FilterBuddiesWithClosest(targets);

    protected virtual BattleCharacterData? FilterBuddiesWithClosest(List<BattleCharacterData> targets) =>
        targets.MinBy(target => Vector3.DistanceSquared(target.Position, Caster.Position));

    protected virtual BattleCharacterData? FilterBuddiesWithFrontest(List<BattleCharacterData> targets) =>
        targets.MaxBy(target => Vector3.Dot(Direction(Caster.Position, target.Position), Caster.Forward));

    public virtual void ApplySkillSingleTarget(BattleCharacterData target)
    {
        // A shield for friends does no damage, and shall not look like a blow.
        if (SkillRSD.Type != EBuddySkillType.NoDamage && !target.Status.isStatusTypeActive(EStatusType.Invulnerable) && Damage is not 0 and var damage) target.TakeDamage(damage);
        ApplyStatus(target);
    }

    public void ApplyStatus(BattleCharacterData target)
    {
        foreach (var status in SkillRSD.GetStatusRSDs())
            if (!target.CharacterRSD.HasImmunity(status.Type)) new BaseStatusData(status).Apply(target);
    }

    /// <summary>Of length 1, or 0 for who is there already.</summary>
    internal static Vector3 Direction(Vector3 from, Vector3 to) => Vector3.Distance(from, to) > c_Here ? Vector3.Normalize(to - from) : Vector3.Zero;
}
