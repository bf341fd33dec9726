namespace PawBrawl.Match.Rules;

public sealed class SelectorEProjectile : EnumSelector<SelectorEProjectile, EProjectile>
{
    public override string GetAssetPath() => "Assets/BundleSources/PawBrawl/SkillSystem/Components/Projectiles";
    public static implicit operator SelectorEProjectile(EProjectile value) => Of(value);
}
