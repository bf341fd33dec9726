using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Units;

/// <summary>What bots read of an avatar.</summary>
public sealed partial class VoduzNetworker
{
    const int c_InfluenceRadius = 6;

    public override SInfluenceSpreaderSettings InfluenceSpreaderSetting => new(c_InfluenceRadius, EInfluencePropagationMethod.Power2, 1);

    /// <summary>Seconds from one attack to the next.</summary>
    public float WeaponInHandRate => 1 / AttackRate;
    public float AttackRate => GetSSAttack() is { } attack ? UnitProperties.GetProperty(EUnitProperty.AttackRate, attack.AttackRate) : 1;
}
