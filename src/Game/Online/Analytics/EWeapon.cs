namespace PawBrawl.Online.Analytics;

/// <summary>The slots of a player's weapons.</summary>
public enum EWeapon { None = -1, Melee, Weapon1, Weapon2, Ultimate, Count }
