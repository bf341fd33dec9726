/*
 * Works out how one modifier changes a unit's property and whether that change helps the unit.
 * ApplyModificator gives the new value from an operand that the caller has already picked.
 * ApplyGeneralBuffDebuff scales a finished difference, asking IsBuff which of its two factors
 * counts. Nothing here writes to the object, so one modifier can serve many units.
 */
using System.Globalization;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.SkillFiles;

/// <summary>One change of one property.</summary>
[Settings]
public sealed class SSPassiveEffectPropertyModifier
{
    public string Name { get; set; } = "";
    public EUnitProperty Property { get; set; }
    public EUnitPropertyOperator Operator { get; set; }
    public float Operande { get; set; }

    /// <summary>Takes <see cref="SpecialValue"/> of the unit instead of <see cref="Operande"/>.</summary>
    public bool UseSpecialValue { get; set; }
    public EFormulaProperty SpecialValue { get; set; }

    /// <summary>Sums are made before everything else.</summary>
    public bool IsAdditive => Operator is EUnitPropertyOperator.Add or EUnitPropertyOperator.Substract;

    /// <summary>
    /// Takes the operand passed in and never reads Operande itself. Order matters: 100 plus 10,
    /// then times 2, is 220, the other way round 210.
    /// </summary>
    public float ApplyModificator(float value, float operand) => Operator switch
    {
        EUnitPropertyOperator.Add => value + operand,
        EUnitPropertyOperator.Substract => value - operand,
        EUnitPropertyOperator.Multiply => value * operand,
        EUnitPropertyOperator.Divide => value / operand,
        EUnitPropertyOperator.Set => operand,
        _ => value,
    };

    public float ApplyGeneralBuffDebuff(float delta, float buffFactor, float debuffFactor)
    {
        // Changes to these two properties come back unscaled.
        if (delta == 0 || Property is EUnitProperty.BuffReceived or EUnitProperty.DebuffReceived) return delta;
        // A delta of -10 on DamageReceived is a buff, so a buffFactor of 1.5 makes it -15.
        return delta * (IsBuff(delta, Property) ? buffFactor : debuffFactor);
    }

    /// <summary>Less of some things is better.</summary>
    public static bool IsBuff(float delta, EUnitProperty property)
    {
        // Relies on None and Count enclosing the real properties. One added between them counts as
        // better when it rises, without an error, unless it is named here.
        if (property is > EUnitProperty.None and < EUnitProperty.Count)
            return property is EUnitProperty.RespawnTime or EUnitProperty.DamageReceived or EUnitProperty.CrystalDrop or EUnitProperty.CCReceived or EUnitProperty.DebuffReceived ? delta < 0 : delta > 0;
        TQLog.Error($"Missing implementation for {property}, you need to inform what is a Buff or a Debuff for this property");
        return true;
    }

    public string GetOperatorString() => Operator switch
    {
        EUnitPropertyOperator.Add => "+",
        EUnitPropertyOperator.Substract => "-",
        EUnitPropertyOperator.Multiply => "x",
        EUnitPropertyOperator.Divide => "/",
        EUnitPropertyOperator.Set => "=",
        _ => "",
    };

    public override string ToString() => $"{Property} {GetOperatorString()}{Operande.ToString(CultureInfo.CurrentCulture)}";
}
