using PawBrawl.Match.Stage;

namespace PawBrawl.Match.Fighters.Zones;

/// <summary>Decides who counts for a <see cref="ZoneDetector"/>.</summary>
public abstract class ZoneFilter
{
    public abstract bool IsAccepted(EntityNetworker entity);
}
