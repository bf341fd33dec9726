namespace PawBrawl.Match.Bots;

/// <summary>What all bots have in common. What tells them apart stands in the sheets BotDifficultyParameters and BotMissionParameters.</summary>
public static class BotBalancingHelper
{
    /// <summary>Seconds after which an action gives up, and the time that a bot runs after somebody before it strikes.</summary>
    public const float c_BaseActionTimeOut = 3, c_BaseChasingTime = 3;

    /// <summary>Seconds after which a patrol ends, and the longest that a bot lies in wait.</summary>
    public const float c_MissionTimeOut = 10, c_WaitEventMaxTime = 10;

    /// <summary>How far a bot sees.</summary>
    public const float c_InfluenceZoneRange = 17;

    /// <summary>How near is at a place, and how near is next to something.</summary>
    public const float c_MaxDistOnPosition = 0.9f, c_MaxDistProximity = 3.1f;

    /// <summary>Shares of its life below which it thinks of fleeing or healing, and below which it breaks off what it does.</summary>
    public const float c_MinimalHealthPercentageFallBack = 0.8f, c_LowLifeLimit = 0.15f;

    /// <summary>Degrees by which the gentlest bot misses the direction in which it calls a buddy.</summary>
    public const float c_BuddySpawnConeRadius = 45;

    /// <summary>Even the best bot asks a little of a buddy before it calls it.</summary>
    public const float c_DifficultyDelta = 0.1f;

    /// <summary>More single crystals than this are worth a way.</summary>
    public const int c_MinCrystalsPickUpForCluster = 11;
    public const float c_MaxHelpingDistance = 50;

    /// <summary>From here on everything is far.</summary>
    public const float c_MaxDistanceConsidered = 200;

    /// <summary>A player with at most so many battles meets the gentlest bots. After that, ratings from the first to the second make difficulties from 0 to 1.</summary>
    public const int c_MinBattleCount = 10, c_MinRating = -50, c_MaxRating = 50;

    /// <summary>Whoever plays his first match shall win it: these rivals strike seldom, and take their time when they mine.</summary>
    public const float c_FirstMatchDifficulty = -9;

    /// <summary>The next ones should be within his reach. From here his rivals hurry a little more each time, until they are like the gentlest of others.</summary>
    public const float c_NewcomerDifficulty = -6.6f;

    /// <summary>The least that a reading counts, and the influence that reads as 1.</summary>
    public const float c_ZeroEstimation = 0.00001f, c_InfluenceFirstThreshold = 100;

    /// <summary>What every bot adds to the mission it is in, and what a mission must exceed to be chosen.</summary>
    public const float c_MissionStubbornness = 0.05f, c_MissionTresholdSelection = 0.25f;
}
