using Tarvo.Data.PawBrawl;

namespace PawBrawl.Match.Scoring;

/// <summary>What the services paid the player at this program for his last match.</summary>
public static class EndGameRewardsManager
{
    public static PlayerRewardsData? LastRewards { get; set; }

    public static PlayerRewardsData? FetchLastRewards(bool resetData)
    {
        var rewards = LastRewards;
        if (resetData) LastRewards = null;
        return rewards;
    }
}
