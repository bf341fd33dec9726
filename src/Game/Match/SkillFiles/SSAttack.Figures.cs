using System.Globalization;
using PawBrawl.Data.Items;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.SkillFiles;

public sealed partial class SSAttack : IWeaponFigures
{
    string? IWeaponFigures.Damage => AmountOf(EEffectProperty.Damage);
    string? IWeaponFigures.Mining => AmountOf(EEffectProperty.ReduceCrystal);
    string IWeaponFigures.Rate => string.Create(CultureInfo.InvariantCulture, $"{AttackRate}/s");

    /// <summary>What one attack does, for players to read. It stands in the attack, in its shot, or in the burst that the shot ends with.</summary>
    public string? AmountOf(EEffectProperty type)
    {
        List<SSEffect> effects = [.. Effects];
        var shot = ShotProjectile.Value != EProjectile.None ? Load<SSProjectile>($"Projectiles/{ShotProjectile.Value}") : null;
        if (shot != null)
        {
            effects.AddRange(shot.Effects);
            foreach (var burst in shot.Invocations)
                if (burst.Spell.Value != ESpell.None && Load<SSSpell>($"Spells/{burst.Spell.Value}") is { } spell) effects.AddRange(spell.OnTargetsActions.Select(static action => action.InstantEffect));
        }
        var effect = effects.Select(static e => e.Effect).FirstOrDefault(e => e.Type == type);
        if (effect is { SuperCharge: { Activated: true } charge }) return $"{effect.Value}-{int.Parse(effect.Value) + charge.AddValue}";
        return shot is { Trajectory.Boomerang.Activated: true } && effect != null ? $"2 x {effect.Value}" : effect?.Value;
    }

    /// <summary>Cards are read where the arena's package is not loaded.</summary>
    static T? Load<T>(string skill) where T : Component => World.Assets.Load<SceneObject>($"PawBrawl/SkillSystem/Components/{skill}").Live()?.Get<T>();
}
