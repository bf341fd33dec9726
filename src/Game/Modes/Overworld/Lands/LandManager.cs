using PawBrawl.Framework.HexGrid;
using Tarvo.Data.StarHollow;

namespace PawBrawl.Modes.Overworld.Lands;

/// <summary>The records of lands around the player. The farthest go first.</summary>
public sealed class LandManager(int maxCacheSize) : EntityManagerMaxSize<LandData, HexCell>(maxCacheSize)
{
    /// <summary>Those whose distance nobody can tell come last.</summary>
    protected override IEnumerable<LandData> OrderByRule(IReadOnlyList<LandData> entries, HexCell param) =>
        entries.OrderByDescending(land => land.H3Index is { } cell && param.IsValid ? param.DistanceTo(cell) ?? -1 : -1);
}
