
namespace PawBrawl.Match.Rules;

/// <summary>The panel at the top of the match's screen.</summary>
public sealed class SelectorEGameRulesUI : EnumSelector<SelectorEGameRulesUI, EGameRulesUI>
{
    public override string GetAssetPath() => "Assets/BundleSources/UI/Game/PawBrawl/GameRules";
    public static implicit operator SelectorEGameRulesUI(EGameRulesUI value) => Of(value);
}
