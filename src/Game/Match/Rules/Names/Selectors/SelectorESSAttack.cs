namespace PawBrawl.Match.Rules;

/// <summary>Waits for its first user.</summary>
public sealed class SelectorESSAttack : EnumSelector<SelectorESSAttack, ESSAttack>
{
    public override string GetAssetPath() => "Assets/BundleSources/PawBrawl/SkillSystem/Components/Attack";
    public static implicit operator SelectorESSAttack(ESSAttack value) => Of(value);
}
