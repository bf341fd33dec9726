namespace PawBrawl.Match.Rules;

/// <summary>What counts as a point. Rule sets store the numbers.</summary>
public enum EGameRuleGoal { None = -1, CrystalCollect, Kill, Count }
