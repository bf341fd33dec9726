namespace PawBrawl.Match.Rules;

public sealed class SelectorESpell : EnumSelector<SelectorESpell, ESpell>
{
    public override string GetAssetPath() => "Assets/BundleSources/PawBrawl/SkillSystem/Components/Spells";
    public static implicit operator SelectorESpell(ESpell value) => Of(value);
}
