namespace PawBrawl.Data.Creatures;

/// <summary>How a card-battle skill hits.</summary>
public enum EBuddySkillType
{
    Melee, MeleeAOE, Projectile, NoDamage, Count,
}
