/*
 * Count stays last, as DrawCards takes it for the number of colours.
 */
namespace PawBrawl.Modes.CardBattle.Cards;

public enum ECardColor
{
    Red, Green, Blue, Count,
}
