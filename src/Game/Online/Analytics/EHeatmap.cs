namespace PawBrawl.Online.Analytics;

/// <summary>What happened at the points of a heat map.</summary>
public enum EHeatmap
{
    None = -1, AvatarLocation, AvatarDamaged, Buddy1Damaged, Buddy2Damaged, Buddy3Damaged, AvatarKOReceived, Buddy1KOReceived, Buddy2KOReceived, Buddy3KOReceived,
    CrystalCollected, CrystalHarvested, Melee, Weapon1, Weapon2, Buddy1Deployed, Buddy2Deployed, Buddy3Deployed, Ultimate,
}
