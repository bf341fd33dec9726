namespace PawBrawl.Match.Rules;

public sealed class SelectorEPickup : EnumSelector<SelectorEPickup, EPickup>
{
    public override string GetAssetPath() => "Assets/BundleSources/PawBrawl/SkillSystem/Components/Pickups";
    public static implicit operator SelectorEPickup(EPickup value) => Of(value);
}
