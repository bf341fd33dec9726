using PawBrawl.Data.Items;

namespace PawBrawl.App.Cards;

/// <summary>A card for something that the player owns.</summary>
public class BaseInventoryCard : CardRenderer<InventoryItemData>;
