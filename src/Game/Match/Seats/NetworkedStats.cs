using PawBrawl.Match.Rules;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Seats;

/// <summary>What one unit of a seat has done in the match. The host counts, every peer reads.</summary>
public sealed partial class NetworkedStats : NetworkBehaviour
{
    [Networked] public partial int NbKill { get; set; }
    [Networked] public partial int NbDeath { get; set; }
    [Networked] public partial int NbCrystal { get; set; }
    [Networked(Cap = 13)] public partial NetworkMap<EPTStat, int> PTrackerStats { get; }

    /// <summary>Pairs a unit with its statistics, also among several on one object.</summary>
    public string GetUniqueID() => $"a{Network!.UID}b{NetworkIndex}";
}
