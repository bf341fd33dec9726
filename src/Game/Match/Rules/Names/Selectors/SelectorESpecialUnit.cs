namespace PawBrawl.Match.Rules;

public sealed class SelectorESpecialUnit : EnumSelector<SelectorESpecialUnit, ESpecialUnit>
{
    public override string GetAssetPath() => "Assets/BundleSources/PawBrawl/SkillSystem/Components/SpecialUnits";
    public static implicit operator SelectorESpecialUnit(ESpecialUnit value) => Of(value);
}
