/*
 * Turns the amounts of effects and skills into floats, either from a modifier's operand or from a
 * text expression. Both ways read the unit's state through GetProperty, so a result holds only for
 * the moment it is asked for. GetValue has ReplaceVar write the numbers into the text and then
 * lets NCalc evaluate it.
 */
using System.Globalization;
using NCalc;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters.Passives;

/// <summary>Amounts that depend on how somebody is doing: an expression in which words stand for live values.</summary>
public static class Formula
{
    extension(SSPassiveEffectPropertyModifier modifier)
    {
        public float GetOperande(UnitNetworker? fighter) => modifier.UseSpecialValue ? GetProperty(modifier.SpecialValue, fighter) : modifier.Operande;

        /// <summary>One step, its change made larger or smaller by how well the unit takes good and bad changes.</summary>
        public float ApplyModification(float value, UnitNetworker? fighter, float buffFactor, float debuffFactor)
        {
            // Only the change is scaled, not the base: if the operator makes 120 of 100, the delta
            // of 20 goes through the factors and is then added to the 100 again.
            float delta = modifier.ApplyModificator(value, modifier.GetOperande(fighter)) - value;
            return value + modifier.ApplyGeneralBuffDebuff(delta, buffFactor, debuffFactor);
        }
    }

    /// <summary>0 without a unit.</summary>
    public static float GetProperty(EFormulaProperty property, UnitNetworker? unit) => unit == null ? 0 : property switch
    {
        EFormulaProperty.Life => unit.Life,
        EFormulaProperty.LifeMissing => unit.LifeMax - unit.Life,
        EFormulaProperty.LifeRatio => unit.Life / unit.LifeMax,
        EFormulaProperty.LifePercent => unit.Life / unit.LifeMax * 100,
        EFormulaProperty.LifePercentMissing => 100 - unit.Life / unit.LifeMax * 100,
        EFormulaProperty.LifeRatioMissing => 1 - unit.Life / unit.LifeMax,
        EFormulaProperty.LifeMax => unit.LifeMax,
        EFormulaProperty.Shield => unit.Shield,
        EFormulaProperty.Crystal => unit.CrystalCount,
        EFormulaProperty.FactorSpeedWaterToGround => unit.Navigator?.NavConf.SwimSpeedCompensator ?? 0,
        _ => 0,
    };

    /// <exception cref="FormatException">The expression is no number.</exception>
    public static float GetValue(string expression, IReadOnlyList<FormulaVariable>? variables, UnitNetworker? owner, UnitNetworker? target)
    {
        string text = variables != null ? ReplaceVar(expression, variables, owner, target) : expression;
        // The culture has to match the one ReplaceVar writes with, or a decimal point could be
        // misread. Convert is needed because NCalc returns an object whose type depends on the
        // expression.
        return Convert.ToSingle(new Expression(text, ExpressionOptions.NoCache) { CultureInfo = CultureInfo.InvariantCulture }.Evaluate(), CultureInfo.InvariantCulture);
    }

    public static string ReplaceVar(string expression, IReadOnlyList<FormulaVariable> variables, UnitNetworker? owner, UnitNetworker? target)
    {
        // Plain text replacement in list order, so a name contained in another has to come after
        // it: with "Life" first and a life of 50, "LifeMax" would become "50Max".
        foreach (var variable in variables)
            if (variable.Name.Length > 0 && expression.Contains(variable.Name))
                expression = expression.Replace(variable.Name, GetProperty(variable.Property, variable.TargetStat ? target : owner).ToString("0.#######", CultureInfo.InvariantCulture));
        return expression;
    }
}
