namespace PawBrawl.Data.Creatures;

/// <summary>What avatars fight with. The names are those of the catalog.</summary>
public enum EVoduzWeapon { None = -1, Hammer, Pickaxe, TennisBall, BasketBall, Boomrang, RubberArrows, Count }
