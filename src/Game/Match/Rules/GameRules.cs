using Newtonsoft.Json.Linq;
using PawBrawl.App.Flow;
using PawBrawl.GRules;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Session;

namespace PawBrawl.Match.Rules;

/// <summary>The rule set of the running match. The host chooses it, all others find the same one by its hash.</summary>
public static class GameRules
{
    /// <summary>None until the match has one; it stays after the match.</summary>
    public static GameRulesData? Current { get; internal set; }

    /// <summary>As the services have told a match server, which is no player; none for players.</summary>
    public static JArray? ServerTable { get; set; }

    /// <summary>All rule sets. A match that begins before the services have answered has those that came with the program; the built-in ones come last.</summary>
    public static GameRulesData[] GetGameRulesTable()
    {
        // The built-in rules go through JSON as well, since rules get their hash when they are read.
        var builtIn = JArray.FromObject(new[] { GetDefaultFFA(), GetDefaultTeamVs() });
        return [.. (ServerTable ?? ClientPlayFabManager.TitleData?.GameRulesTab ?? Delivered ?? []).Concat(builtIn).Select(static rules => rules.ToObject<GameRulesData>()!)];
    }

    static JArray? Delivered
    {
        get
        {
            string file = Path.Combine(World.Options.ContentFolder, "Services", "titledata.json");
            return File.Exists(file) ? (JArray?)JObject.Parse(File.ReadAllText(file))["GameRulesTab"] : null;
        }
    }

    /// <summary>The first that fits.</summary>
    public static GameRulesData? GetGameRule(EPawBrawlMap map, EArenaGameMode mode, int playerCount)
    {
        TQLog.Info($"Select GameRules for {map} {mode} and {playerCount} Players");
        var found = Array.Find(GetGameRulesTable(), rules => rules.TargetMode is var target && target.IsFTUEVsBot == PBFTUEManager.IsFirstGameVSBot
            && (target.Map == EPawBrawlMap.None || target.Map == map) && (target.Mode == EArenaGameMode.None || target.Mode == mode)
            && (target.MaxPlayers == 0 || target.MaxPlayers >= playerCount));
        if (found == null) TQLog.Error($"No GameRules for {mode}");
        return found;
    }

    /// <summary>For the host. The hash that the others need, or none.</summary>
    public static string? SelectGameRule(EPawBrawlMap map, EArenaGameMode mode, int playerCount) => (Current = GetGameRule(map, mode, playerCount))?.GetGameRulesHash();

    public static GameRulesData GetDefault() => new()
    {
        TargetMode = new() { MaxPlayers = 8 },
        Time = new() { Activated = true, TimeMax = 240 },
        Goal = new() { Activated = true, Type = EGameRuleGoal.CrystalCollect, ValueToReached = 500, CloseFightValue = 20 },
        CrunchTime = new() { Activated = true, StartAtTimeLeft = 60, StartAtGoalReached = 300, Bonus = [EPassiveEffect.CrunchTime] },
        PickupCycling = new()
        {
            Duration = 10, StartAt = 10, PickupRespawnDelay = 5,
            MendatoryPickup = [EPickup.Life], ExcludedPickup = [EPickup.Crystal, EPickup.Crystal10, EPickup.Crystal50],
        },
        Gameplay = new()
        {
            CrystalThreshold = 10, RecallBuddiesAtDeath = true, RespawnTimeFactor = 1, RespawnInvincibilityDuration = 3, PlayerLifeFactor = 1, BuddyLifeFactor = 1,
            BigCrystalSpawnCount = 2, NoHitHeal = new() { Activated = true, NoHitHealDuration = 5, NoHitHealPerSecond = 10 },
        },
    };

    public static GameRulesData GetDefaultFFA()
    {
        var rules = GetDefault();
        rules.Name = "FFA";
        rules.TargetMode.Mode = EArenaGameMode.FreeForAll;
        rules.UISettings = new()
        {
            UI = EGameRulesUI.FFA, DetailsPopup = EGameRulesDetails.FFA, ActiveTopPlayersIndicator = true, ActiveKillAnnouncement = true, ActiveKillIndicator = true,
        };
        return rules;
    }

    public static GameRulesData GetDefaultTeamVs()
    {
        var rules = GetDefault();
        rules.Name = "TeamVS";
        rules.TargetMode.Mode = EArenaGameMode.TeamVersus;
        rules.UISettings = new()
        {
            UI = EGameRulesUI.TeamVS, DetailsPopup = EGameRulesDetails.TeamV4, ActiveMVPIndicator = true, ActiveKillAnnouncement = true, ActiveKillIndicator = true,
        };
        (rules.Goal.ValueToReached, rules.Goal.CloseFightValue, rules.CrunchTime.StartAtGoalReached) = (1500, 100, 800);
        return rules;
    }
}
