namespace PawBrawl.Match.Rules;

/// <summary>Rings on the ground that tell whose a unit is, each an asset of its name.</summary>
public enum EFloorCircle
{
    None = -1, AllyRespawnFloorCircle, AllyUnitFloorCircle, EnemyUnitFloorCircle, EnnemyRespawnFloorCircle, PlayerBuddyUnitFloorCircle, PlayerRespawnFloorCircle, PlayerUnitFloorCircle, Count,
}
