namespace PawBrawl.Match.Rules;

/// <summary>What a damage passes by, or that it came from afar.</summary>
public enum EDamageType { Ranged, NoBuffAndDebuff, IgnoreShield, IgnoreImmortality, Count }
