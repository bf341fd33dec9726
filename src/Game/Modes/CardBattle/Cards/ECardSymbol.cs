/*
 * Count stays last, as DrawCards takes it for the number of signs.
 */
namespace PawBrawl.Modes.CardBattle.Cards;

public enum ECardSymbol
{
    Sun, Moon, Star, Count,
}
