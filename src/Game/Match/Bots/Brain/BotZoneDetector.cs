using PawBrawl.Data.Creatures;
using PawBrawl.Match.Fighters.Zones;
using PawBrawl.Match.Networked;

namespace PawBrawl.Match.Bots.Brain;

/// <summary>A bot's eyes: what its avatar sees around itself.</summary>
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
    }
}
