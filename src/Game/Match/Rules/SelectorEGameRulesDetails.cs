
namespace PawBrawl.Match.Rules;

/// <summary>What a player reads about the rules before the match.</summary>
public sealed class SelectorEGameRulesDetails : EnumSelector<SelectorEGameRulesDetails, EGameRulesDetails>
{
    public override string GetAssetPath() => "Assets/BundleSources/UI/Game/PawBrawl/GameRulesDetails";
    public static implicit operator SelectorEGameRulesDetails(EGameRulesDetails value) => Of(value);
}
