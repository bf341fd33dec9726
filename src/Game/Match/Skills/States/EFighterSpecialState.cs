namespace PawBrawl.Match.Skills.States;

/// <summary>What somebody else makes a fighter do.</summary>
public enum EFighterSpecialState { None = -1, Stun, Root, KnockBack, Charm, Fear, Taunt, KnockBackOutside, Count }
