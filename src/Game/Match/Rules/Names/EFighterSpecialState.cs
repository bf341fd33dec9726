namespace PawBrawl.Match.Rules;

/// <summary>What somebody else makes a fighter do.</summary>
public enum EFighterSpecialState { None = -1, Stun, Root, KnockBack, Charm, Fear, Taunt, KnockBackOutside, Count }
