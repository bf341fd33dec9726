using PawBrawl.Data.Creatures;
using PawBrawl.Match.Stage;

namespace PawBrawl.Match.Fighters.Zones;

/// <summary>Entities of some kinds; all until it is set.</summary>
public sealed class ZoneFilterType : ZoneFilter
{
    HashSet<EPBType>? m_AcceptedTypes;

    public void SetFilter(EPBType[]? types) => m_AcceptedTypes = types != null ? [.. types] : null;

    public override bool IsAccepted(EntityNetworker entity) => m_AcceptedTypes == null || m_AcceptedTypes.Contains(entity.PBType);
}
