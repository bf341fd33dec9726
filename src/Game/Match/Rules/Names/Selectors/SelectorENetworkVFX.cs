namespace PawBrawl.Match.Rules;

public sealed class SelectorENetworkVFX : EnumSelector<SelectorENetworkVFX, ENetworkVFX>
{
    public override string GetAssetPath() => "Assets/BundleSources/PawBrawl/SkillSystem/Components/FX";
    public static implicit operator SelectorENetworkVFX(ENetworkVFX value) => Of(value);
}
