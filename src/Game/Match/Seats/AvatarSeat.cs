using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Seats;

/// <summary>From an avatar to the seat it fights for.</summary>
public static class AvatarSeat
{
    extension(VoduzNetworker avatar)
    {
        /// <summary>The seat it fights for. None outside of a match.</summary>
        public NetworkPlayerStatus? NetworkPlayerStatus => avatar.Seat as NetworkPlayerStatus;
    }

    extension(PawBrawlHelper)
    {
        /// <summary>The buddies that the player at this program has brought into the match. None outside of one.</summary>
        public static Dictionary<EUnitType, BuddySlot>? ConstructBuddiesTeamFromGameManager() =>
            PawBrawlGameManager.Instance.Live() != null ? NetworkPlayerStatus.GetLocalNetworkPlayerStatus().Live()?.GetBuddiesTeam() : null;
    }
}
