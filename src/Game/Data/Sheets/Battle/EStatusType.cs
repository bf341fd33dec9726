namespace PawBrawl.Data.Sheets.Battle;

/// <summary>States that a card-battle character can be put into.</summary>
public enum EStatusType
{
    Stun, Invulnerable, Root, KnockBack, Charm, Fear, Count,
}
