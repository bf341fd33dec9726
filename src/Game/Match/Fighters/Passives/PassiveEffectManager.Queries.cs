/*
 * Answers what the unit's effects make of a property and which effects it has. Collect gathers the
 * modifiers that apply now, and ApplyEffect runs the value through them one by one. Questions
 * about a property can remove expired effects and so raise OnRemovedEffect; lookups by name do
 * not, and may still find an effect that has just run out.
 */
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;

namespace PawBrawl.Match.Fighters.Passives;

public sealed partial class PassiveEffectManager
{
    /// <summary>
    /// One buffer for all units, filled by Collect and emptied by its caller. It holds one property
    /// at a time, so no second Collect may run while it is being walked.
    /// </summary>
    static readonly List<SSPassiveEffectPropertyModifier> s_Modifiers = [];

    /// <summary>
    /// What a property comes to: sums first, then factors, the newest effect before older ones, until one sets the value.
    /// </summary>
    public float ApplyEffect(EUnitProperty property, float value)
    {
        if (m_Effects.Count == 0) return value;
        bool isFactor = property is EUnitProperty.BuffReceived or EUnitProperty.DebuffReceived;
        // The two factors are properties themselves, so they are taken as 1 when asked for, or the
        // call would never end. This must precede Collect, because the inner calls use the same
        // buffer.
        float buff = isFactor ? 1 : ApplyEffect(EUnitProperty.BuffReceived, 1), debuff = isFactor ? 1 : ApplyEffect(EUnitProperty.DebuffReceived, 1);
        Collect(property);
        foreach (var modifier in s_Modifiers)
        {
            value = modifier.ApplyModification(value, m_UnitNetworker, buff, debuff);
            if (modifier.Operator == EUnitPropertyOperator.Set) break;
        }
        s_Modifiers.Clear();
        return value;
    }

    public float GetProperty(EUnitProperty property, float value) => ApplyEffect(property, value);
    /// <summary>Cut to a whole number.</summary>
    public int GetProperty(EUnitProperty property, int value) => (int)ApplyEffect(property, value);
    /// <summary>
    /// A speed of 4 that becomes 5 gives 1.25. The value is the divisor and must not be 0.
    /// </summary>
    public float GetPropertyFactor(EUnitProperty property, float value) => ApplyEffect(property, value) / value;

    public bool IsPropertyAffected(EUnitProperty property)
    {
        Collect(property);
        bool affected = s_Modifiers.Count > 0;
        s_Modifiers.Clear();
        return affected;
    }

    /// <summary>The newest of that name.</summary>
    public PassiveEffect? GetEffect(EPassiveEffect name)
    {
        // New effects are inserted at the front, so the first match is the newest.
        foreach (var effect in m_Effects)
            if (effect.Name == name) return effect;
        return null;
    }

    public bool HasEffect(EPassiveEffect name) => GetEffect(name) != null;
    public double GetStartTime(EPassiveEffect name) => GetEffect(name)?.StartTime ?? -1;
    public double GetTimeLeft(EPassiveEffect name) => GetLastToFinishEffect(name)?.GetTimeLeft(GetTime()) ?? 0;
    public bool IsApplyToBuddies(EPassiveEffect name) => GetEffect(name)?.Data.ApplyToBuddies ?? false;
    public PassiveEffect[] GetAllEffect() => [.. m_Effects];
    public EPassiveEffect[] GetAllActivePassiveEffect() => [.. m_Effects.Select(e => e.Name).Distinct().Order()];

    public int GetEffectStackCount(EPassiveEffect name)
    {
        int count = 0;
        foreach (var effect in m_Effects)
            if (effect.Name == name) count++;
        return count;
    }

    /// <summary>
    /// AddPassiveEffect renews this one when the stack is full.
    /// </summary>
    public PassiveEffect? GetFirstToFinishEffect(EPassiveEffect name) => m_Effects.Where(e => e.Name == name).MinBy(e => e.GetTimeLeft(GetTime()));
    public PassiveEffect? GetLastToFinishEffect(EPassiveEffect name) => m_Effects.Where(e => e.Name == name).MaxBy(e => e.GetTimeLeft(GetTime()));

    void Collect(EUnitProperty property)
    {
        // Comes before the walk, since removing changes m_Effects.
        RemoveExpired();
        s_Modifiers.Clear();
        foreach (var effect in m_Effects)
        {
            // Asked live, as IsActiveByCondition is only brought up to date in Update.
            if (!IsMet(effect.Data.Condition)) continue;
            // Additive ones go to the front, the rest to the back. Found as x2, +10, +5, they are
            // applied as +5, +10, x2: with buff factors of 1, 100 becomes 230.
            foreach (var modifier in effect.Data.PropertyModifications)
                if (modifier.Property == property) s_Modifiers.Insert(modifier.IsAdditive ? 0 : s_Modifiers.Count, modifier);
        }
    }
}
