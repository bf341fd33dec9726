namespace PawBrawl.Match.Rules;

/// <summary>What a skill does to a player rather than to a body.</summary>
public enum EPlayerEffectProperty { None, ResetBuddyCooldown, CameraShake, Count }
