namespace PawBrawl.LocalServices.Content;

/// <summary>An item by its friendly id, and how many.</summary>
sealed record Reward(string FriendlyId, int Amount);

/// <summary>What the services count and pay; economy.json.</summary>
sealed record Economy(
    BattleEconomy Battle, LevelEconomy Levels, Reward[][] WinsOfTheDay, AdventureEconomy Adventure, LeagueEconomy League, SystemMail[] Mails,
    DailySales DailySales, Collection[] Collections);

/// <summary>How many of the items with a lower price are sold at it each day.</summary>
sealed record DailySales(int CrystalItems, int LumiteItems);

/// <summary>What players can have who own that many pieces of clothing.</summary>
sealed record Collection(string FriendlyId, int Looks);

sealed record BattleEconomy(
    ExperienceEconomy Experience, RatingEconomy Rating, LeaguePointsEconomy LeaguePoints, StepsEconomy AdventureSteps, BuddyEconomy BuddyExperience);

sealed record ExperienceEconomy(int Base, int Win, double PerPerformancePoint, int PerformanceCap);

/// <param name="ForgottenPerMatch">Rivals are chosen as if nothing had been lost by leaving bots or standing still among them. With each match that raises the rating so much of that loss counts after all.</param>
sealed record RatingEconomy(double Start, double Min, double Max, double PerMmrChange, double ForgottenPerMatch);

/// <param name="UsualMmrChange">So much a usual defeat takes of the rating, and with it the rank's LosingRankPoints; a worse one costs more.</param>
/// <param name="EvenRating">At this rating somebody's rank also says how much he has played for it.</param>
sealed record LeaguePointsEconomy(int PerMmrChange, int UsualMmrChange, int EvenRating);

sealed record StepsEconomy(int Battle, int Win);
sealed record BuddyEconomy(int Battle, int Win, int PerLevel, int MaxLevel);

sealed record LevelEconomy(int Max, int ObjectiveBase, int ObjectivePerLevel, Reward[] Reward, Reward[] EveryFifthReward);

/// <param name="OtherSteps">What a step gives that is not in the list: every tile of the board holds something.</param>
sealed record AdventureEconomy(int StepsPerCycle, StepReward[] Rewards, Reward OtherSteps);

/// <param name="Cycle">Lies there in this cycle alone, and then in place of what else the step has.</param>
sealed record StepReward(string FriendlyId, int Amount, int Step, int? Cycle = null);

/// <param name="StartPointsShare">The part of what a player had played for in the last season that he starts the next one with, besides what his rating is worth.</param>
sealed record LeagueEconomy(
    int SeasonDays, int ClaimDays, double StartPointsShare, RankBand[] Ranks, PlaceReward[] Leaderboard, string[] SeasonNames);

sealed record RankBand(string RankType, int RankPointsFrom, int RankPointsTo, int LosingRankPoints, Reward[] Rewards);
sealed record PlaceReward(int From, int To, Reward[] Rewards);
sealed record MailText(string Title, string SubTitle, string Text)
{
    /// <summary>The one that the tables have under this id.</summary>
    public static MailText Of(string id) => new($"@Mail_{id}.Title", $"@Mail_{id}.SubTitle", $"@Mail_{id}.Text");
}

/// <summary>A mail that every player gets once: after so many battles, or on coming back after so many days.</summary>
sealed record SystemMail(string Id, int? AfterBattles, int? AfterDaysAway, Reward[] Rewards);
