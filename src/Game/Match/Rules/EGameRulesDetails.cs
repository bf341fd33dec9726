namespace PawBrawl.Match.Rules;

/// <summary>Pop-ups that explain a rule set, each an asset of its name.</summary>
public enum EGameRulesDetails { None = -1, BaseGameRulesDetails, FFA, TeamV2, TeamV4, Count }
