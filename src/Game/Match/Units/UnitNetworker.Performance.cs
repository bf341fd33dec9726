using PawBrawl.Match.Fighters;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Units;

public abstract partial class UnitNetworker
{
    /// <summary>On the host, from the start of the match or the unit's summoning on; none elsewhere.</summary>
    public PerformanceTracker? PerformanceTracker { get; private set; }

    public virtual void InitializePerformanceTracker() =>
        PerformanceTracker = VoduzMaster.Live()?.Seat?.GetPerformanceTracker(this) ?? new PerformanceTracker(this, MatchmakingData.Map);
}
