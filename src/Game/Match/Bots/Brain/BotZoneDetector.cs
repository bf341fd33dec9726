using PawBrawl.Data.Creatures;
using PawBrawl.Match.Fighters.Zones;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Bots.Brain;

/// <summary>A bot's eyes: what its avatar sees around itself, and what lies there.</summary>
public sealed class BotZoneDetector : ZoneDetector
{
    static readonly EPBType[] s_Seen = [EPBType.Crystal, EPBType.Avatar, EPBType.Buddy, EPBType.Item, EPBType.UnitSpecial];

    public void SetPlayerVisibility(VoduzNetworker player)
    {
        var visibility = new ZoneFilterVisibility();
        visibility.SetFilter(player);
        AddFilter(visibility);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Range = BotBalancingHelper.c_InfluenceZoneRange;
        var types = new ZoneFilterType();
        types.SetFilter(s_Seen);
        AddFilter(types);
        AddFilter(new ZoneFilterPresent());
    }

    /// <summary>There are so few entities that each is asked: that is quicker than to search for their bodies, and things to collect have none.</summary>
    protected override void Look(List<EntityNetworker> found)
    {
        found.Clear();
        found.AddRange(EntityNetworker.Instances);
    }

    /// <summary>Who is knocked out, or only just comes into the match, is not there.</summary>
    sealed class ZoneFilterPresent : ZoneFilter
    {
        public override bool IsAccepted(EntityNetworker entity) => entity is { IsLateSpawned: true, IsActiveForGameplay: true };
    }
}
