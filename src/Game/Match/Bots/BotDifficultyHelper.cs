using System.Numerics;
using PawBrawl.App.Flow;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Bots;

/// <summary>How hard a bot is, from 0 to 1, and what that does to its waits, its chances and its aim.</summary>
public static class BotDifficultyHelper
{
    /// <summary>Where everybody fights for himself, somebody far weaker makes the bots so much weaker than the best player, and no more.</summary>
    const float c_Gentler = 20;

    static BotDifficultyParametersRSD Sheet => BotDifficultyParametersRSD.Instance;

    /// <summary>
    /// As good as the players it meets: all of them, or those of the other team. Nobody's first battles are against better ones than the gentlest, which
    /// also take their time. Beside experienced players he counts as the weakest there is, and no more: a program that only stood there would otherwise
    /// bring them gentle rivals.
    /// </summary>
    public static float ComputeBotDifficulty(EPawBrawlTeam team)
    {
        if (team == EPawBrawlTeam.None)
        {
            TQLog.Error("Bot team not setup.");
            return 0;
        }
        if (PBFTUEManager.IsFirstGameVSBot) return BotBalancingHelper.c_FirstMatchDifficulty;
        var players = NetworkPlayerStatus.GetAllNetworkPlayerStatus().Where(static seat => !seat.IsBot).ToList();
        if (players.Exists(static player => player.IsBeginner))
        {
            var rivals = players.FindAll(player => player.Team != team);
            if (rivals.Count == 0) return 0;
            return rivals.TrueForAll(static player => player.IsBeginner) ? rivals.Min(static player => ComputeDifficultyForNewcomer(player.BattleCount))
                : ComputeDifficultyFromRating(Level([.. rivals.Select(static player => player.IsBeginner ? BotBalancingHelper.c_MinRating : player.Rating)]));
        }
        var ratings = players.GroupBy(static player => player.Team).Select(static side => (Team: side.Key, Rating: side.Average(static player => player.Rating))).ToList();
        if (ratings.Count == 0)
        {
            TQLog.Info("m_TeamRating is empty");
            return Lehmer.Range(0.5f, 0.7f);
        }
        return GameRules.Current?.TargetMode.Mode switch
        {
            EArenaGameMode.FreeForAll => ComputeDifficultyFromRating(Level([.. ratings.Select(static side => side.Rating)])),
            EArenaGameMode.TeamVersus => ComputeDifficultyFromRating(ratings[(ratings.FindIndex(side => side.Team == team) + 1) % ratings.Count].Rating),
            _ => Lehmer.Range(0.5f, 0.7f),
        };
    }

    static float Level(float[] ratings) => GameRules.Current?.TargetMode.Mode == EArenaGameMode.FreeForAll ? Math.Max(ratings.Average(), ratings.Max() - c_Gentler) : ratings.Average();

    /// <param name="battles">That he has behind him.</param>
    public static float ComputeDifficultyForNewcomer(int battles) => BotBalancingHelper.c_NewcomerDifficulty * Math.Max(0, 1 - battles / (BotBalancingHelper.c_MinBattleCount + 1f));

    public static float ComputeDifficultyFromRating(float rating) =>
        (rating - BotBalancingHelper.c_MinRating) / (BotBalancingHelper.c_MaxRating - BotBalancingHelper.c_MinRating);

    public static float ComputeRatingFromDifficulty(float difficulty) =>
        BotBalancingHelper.c_MinRating + difficulty * (BotBalancingHelper.c_MaxRating - BotBalancingHelper.c_MinRating);

    /// <summary>The better the bot, the rarer; one of 1 never.</summary>
    public static bool ProbaCompute(VoduzBotBaseApp bot, float proba) => Lehmer.Range(0, proba) < 1 - bot.BotBlackboard.BotDifficulty;

    /// <summary>The better the bot, the shorter. False, and 0, for one beyond 1.</summary>
    public static bool CooldownCompute(VoduzBotBaseApp bot, out float cooldown, float cooldownRSD)
    {
        float longest = (1 - bot.BotBlackboard.BotDifficulty) * cooldownRSD;
        cooldown = longest < 0 ? 0 : Lehmer.Range(longest / 2, longest);
        return longest >= 0;
    }

    public static bool CanLaunchParallelAction(VoduzBotBaseApp bot) => ProbaCompute(bot, Sheet.ParallelActionProba);
    public static bool CanSpawnBuddy(VoduzBotBaseApp bot) => ProbaCompute(bot, Sheet.SpawnBuddiesProba);
    public static bool GetParallelActionCooldown(VoduzBotBaseApp bot, out float cooldown) => CooldownCompute(bot, out cooldown, Sheet.ParallelActionCoolDown);
    public static bool GetSpawnBuddyCooldown(VoduzBotBaseApp bot, out float cooldown) => CooldownCompute(bot, out cooldown, Sheet.SpawnBuddiesCoolDown);
    public static bool GetSpawnBuddyMissionDelay(VoduzBotBaseApp bot, out float cooldown) => CooldownCompute(bot, out cooldown, Sheet.SpawnBuddyMissionDelay);
    public static float GetStubbornness(VoduzBotBaseApp bot) => Sheet.Stubbornness * Math.Min(1, 1 - bot.BotBlackboard.BotDifficulty) + BotBalancingHelper.c_MissionStubbornness;

    /// <summary>Where the bot really calls a buddy that it wants at a place. False where there is no ground.</summary>
    public static bool ApplyDifficultyOnBuddySpawnPosition(VoduzBotBaseApp bot, ref Vector3 position)
    {
        ApplyRngOnBuddySpawnPosisition(bot, ref position);
        return PawBrawlHelper.GetGroundedPosition(ref position);
    }

    /// <summary>Gentle bots keep the distance but miss the direction, good ones also call nearer to themselves.</summary>
    static void ApplyRngOnBuddySpawnPosisition(VoduzBotBaseApp bot, ref Vector3 position)
    {
        var avatar = bot.BotBlackboard.VoduzNetworker.Object.Position;
        float difficulty = bot.BotBlackboard.BotDifficulty;
        float distance = Math.Min(Vector3.Distance(position, avatar), PBGameplayRSD.Instance.BuddyInvocationDistanceMax);
        float radius = difficulty < 0 ? 0 : distance - Lehmer.Range(0, difficulty * distance);
        float most = (1 - difficulty) * BotBalancingHelper.c_BuddySpawnConeRadius;
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, Lehmer.Range(-most, most) / Angles.ToDegrees);
        position = avatar + Vector3.Transform(position - avatar, turn).NormalizedSafe() * radius;
    }
}
