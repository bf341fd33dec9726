using PawBrawl.App.Cards;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Creatures;

namespace PawBrawl.Modes.CardBattle.Menus;

/// <summary>A card of one of the player's buddies, or of none.</summary>
public class BaseBuddyCardRenderer : CardRenderer<BuddyData>
{
    /// <summary>It stands for an empty place, or for the choice of nobody.</summary>
    public static bool IsNobody(BuddyData buddy) => buddy.Species == EBuddy.None || buddy.DisplayName == null;
}
