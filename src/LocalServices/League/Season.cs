/*
 * Holds one season's dates, rank bands and leaderboard rewards, and finds the band that a number
 * of points falls in.
 */
using PawBrawl.LocalServices.Content;

namespace PawBrawl.LocalServices.League;

sealed record Season(
    int Counter, DateTimeOffset Starts, DateTimeOffset Ends, DateTimeOffset ClaimStarts, DateTimeOffset ClaimEnds, string Comments,
    RankBand[] Ranks, PlaceReward[] Leaderboard)
{
    public RankBand BandOf(int points) => BandOf(Ranks, points);

    /// <summary>
    /// The last band reached counts, so bands must ascend; below them all the first serves.
    /// </summary>
    public static RankBand BandOf(RankBand[] ranks, int points) => ranks.LastOrDefault(rank => points >= rank.RankPointsFrom) ?? ranks[0];
}

sealed record RankDetails(string RankType, int RankPoints, string SeasonName);
sealed record SeasonStatistics(bool CurrentSeason, string SeasonName, int TotalCrystals, int AverageCrystals, int NumberOfBattles, double WinRate);
