using PawBrawl.Match.Networked;

namespace PawBrawl.Match.Fighters.Zones;

/// <summary>Entities that a player can see; all until it is set.</summary>
public sealed class ZoneFilterVisibility : ZoneFilter
{
    VoduzNetworker? m_Player;

    public void SetFilter(VoduzNetworker? player) => m_Player = player;

    public override bool IsAccepted(EntityNetworker entity) => m_Player == null || entity is not UnitNetworker unit || !unit.UnitHider.IsHiddenFrom(m_Player.Team);
}
