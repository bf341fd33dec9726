namespace PawBrawl.Data.Creatures;

/// <summary>What a card-battle skill does.</summary>
public enum EBuddySkillCategory
{
    Attack, Heal, Buff, Stun, Count,
}
