namespace PawBrawl.Online.Analytics;

/// <summary>What of the loadout has changed since it was looked at last. Reports name it in small letters.</summary>
public enum ELoadoutInfo { None = -1, Buddy_Changed, Weapon_Changed, Ultimate_Changed, Count }
