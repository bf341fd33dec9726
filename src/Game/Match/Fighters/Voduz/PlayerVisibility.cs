using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters;

/// <summary>Whom a player can see, and who of his own team is out of the others' sight.</summary>
public sealed class PlayerVisibility(VoduzNetworker player)
{
    /// <summary>For a unit of his own team: whether it is hidden from somebody else.</summary>
    public bool IsHidden(UnitNetworker unit) => unit.Team == player.Team ? unit.UnitHider.IsHiddenFromOthers : unit.UnitHider.IsHiddenFrom(player.Team);

    public bool IsVisible(EntityNetworker entity) => entity.Team == player.Team || entity is not UnitNetworker unit || !IsHidden(unit);
}
