namespace PawBrawl.Match.Rules;

public sealed class SelectorEPassiveEffect : EnumSelector<SelectorEPassiveEffect, EPassiveEffect>
{
    public override string GetAssetPath() => "Assets/BundleSources/PawBrawl/SkillSystem/Components/PassiveEffects";
    public static implicit operator SelectorEPassiveEffect(EPassiveEffect value) => Of(value);
}
