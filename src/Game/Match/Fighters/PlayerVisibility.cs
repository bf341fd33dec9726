using PawBrawl.Match.Networked;

namespace PawBrawl.Match.Fighters;

/// <summary>Whom a player can see. Who shares a hiding place with somebody sees him there.</summary>
public sealed class PlayerVisibility(VoduzNetworker player)
{
    /// <summary>For a unit of his own team: whether it is hidden from the others.</summary>
    public bool IsHidden(UnitNetworker unit)
    {
        if (!unit.IsInvisible) return false;
        bool isOwn = unit.Team == player.Team;
        int watched = 0;
        foreach (var other in UnitNetworker.Units)
            if (other.Team == player.Team != isOwn) watched |= other.InvisibilityID;
        return (unit.InvisibilityID & ~(watched & UnitNetworker.c_AllHidingPlaces)) != 0;
    }

    public bool IsVisible(EntityNetworker entity) => entity.Team == player.Team || entity is not UnitNetworker unit || !IsHidden(unit);
}
