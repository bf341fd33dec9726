using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters.Zones;

/// <summary>Whoever a player can see; all until it is set.</summary>
public sealed class ZoneFilterVisibility : ZoneFilter
{
    VoduzNetworker? m_Player;

    public void SetFilter(VoduzNetworker? player) => m_Player = player;

    public override bool IsAccepted(EntityNetworker entity) => m_Player == null || m_Player.PlayerVisibility.IsVisible(entity);
}
