namespace PawBrawl.Match.Rules;

/// <summary>The panels that show a match's clock and score, each an asset of its name. Rule sets store the numbers.</summary>
public enum EGameRulesUI { None = -1, PBGameRules, FFA, FTUELevelTutorial, TeamTime, TeamVS, Count }
