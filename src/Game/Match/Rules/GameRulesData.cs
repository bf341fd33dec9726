using System.Runtime.Serialization;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using PawBrawl.Match.Rules;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.GRules;

/// <summary>One rule set, as designers write it. Its members, their order included, are its stored form.</summary>
public sealed class GameRulesData
{
    const string c_Off = "OFF";

    string m_Hash = "";

    public string? Name { get; set; }
    public GameRulesTargetMode TargetMode { get; set; } = new();
    public GameRulesUISetting UISettings { get; set; } = new();
    public RulesTime Time { get; set; }
    public RulesGoal Goal { get; set; } = new();
    public RulesCrunchTime CrunchTime { get; set; } = new();
    public RulesPickupCycling PickupCycling { get; set; } = new();
    public GameRulesGameplay Gameplay { get; set; } = new();

    /// <summary>Names the rule set among all peers. Empty for one that was made by code.</summary>
    public string GetGameRulesHash() => m_Hash;

    [OnDeserialized]
    internal void OnDeserializedMethod(StreamingContext context) => m_Hash = GetHashString(JsonConvert.SerializeObject(this));

    /// <summary>For the log.</summary>
    public override string ToString()
    {
        string target = If(TargetMode.IsFTUEVsBot, "IsFTUEVsBot") + If(TargetMode.Mode != EArenaGameMode.None, TargetMode.Mode) + If(TargetMode.Map != EPawBrawlMap.None, TargetMode.Map);
        string indicators = If(UISettings.ActiveTopPlayersIndicator, "ActiveTopPlayersIndicator") + If(UISettings.ActiveMVPIndicator, "ActiveMVPIndicator")
            + If(UISettings.ActiveKillAnnouncement, "ActiveKillAnnouncement") + If(UISettings.ActiveKillIndicator, "ActiveKillIndicator");
        string crunch = If(CrunchTime.StartAtTimeLeft > 0, $"AtTimeLeft_{CrunchTime.StartAtTimeLeft}") + If(CrunchTime.StartAtGoalReached > 0, $"AtGoal_{CrunchTime.StartAtGoalReached}")
            + (List("CrunchTimeBonus", CrunchTime.Bonus) is { Length: > 0 } bonus ? bonus : "\nCrunchTimeBonus= NO_BONUS");
        return $"""
            Name={Name}
            TargetMode={target}
            UISettings={UISettings.UI}{indicators}
            Time={(Time.Activated ? $"Max {Time.TimeMax}" : c_Off)}
            Goal={(Goal.Activated ? $"{Goal.Type} {Goal.ValueToReached} CloseFight={Goal.CloseFightValue}" : c_Off)}
            CrunchTime={(CrunchTime.Activated ? crunch : c_Off)}
            PickupCycling= Duration:{PickupCycling.Duration} StartAt:{PickupCycling.StartAt} RespawnDelay:{PickupCycling.PickupRespawnDelay}{List("PC_MendatoryPickups", PickupCycling.MendatoryPickup)}{List("PC_ExcludedPickups", PickupCycling.ExcludedPickup)}

            Gameplay_RecallBuddiesAtDeath={Gameplay.RecallBuddiesAtDeath}
            Gameplay_RespawnTimeFactor={Gameplay.RespawnTimeFactor}
            PlayerLifeFactor={Gameplay.PlayerLifeFactor}
            BuddyLifeFactor={Gameplay.BuddyLifeFactor}
            """;
    }

    static string If(bool isSo, object what) => isSo ? $" {what}" : "";

    /// <summary>A line of its own; nothing when there are none.</summary>
    static string List<T>(string title, T[]? names) => names is { Length: > 0 } ? $"\n{title}= {string.Join(' ', names)}" : "";

    static string GetHashString(string text) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text)));
}

/// <summary>Which matches a rule set is for.</summary>
public sealed class GameRulesTargetMode
{
    /// <summary>The player's first match against bots, and no other.</summary>
    public bool IsFTUEVsBot { get; set; }

    /// <summary>None for any.</summary>
    public EPawBrawlMap Map { get; set; } = EPawBrawlMap.None;
    public EArenaGameMode Mode { get; set; } = EArenaGameMode.None;

    /// <summary>0 for any number.</summary>
    public int MaxPlayers { get; set; }
}

public sealed class GameRulesUISetting
{
    public EGameRulesUI UI { get; set; } = EGameRulesUI.None;
    public EGameRulesDetails DetailsPopup { get; set; } = EGameRulesDetails.None;
    public bool ActiveTopPlayersIndicator { get; set; }
    public bool ActiveMVPIndicator { get; set; }
    public bool ActiveKillAnnouncement { get; set; }
    public bool ActiveKillIndicator { get; set; }
}

public record struct RulesTime
{
    public bool Activated { get; set; }

    /// <summary>Seconds.</summary>
    public int TimeMax { get; set; }
}

/// <summary>The score that ends the match.</summary>
public sealed class RulesGoal
{
    public bool Activated { get; set; }
    public EGameRuleGoal Type { get; set; } = EGameRuleGoal.None;
    public int ValueToReached { get; set; }

    /// <summary>Who is so few points behind the first is close to him.</summary>
    public int CloseFightValue { get; set; }
}

/// <summary>The last part of a match, in which all are stronger. It begins with whichever comes first; 0 for never.</summary>
public sealed class RulesCrunchTime
{
    public bool Activated { get; set; }
    public int StartAtTimeLeft { get; set; }
    public int StartAtGoalReached { get; set; }
    public EPassiveEffect[]? Bonus { get; set; }

    /// <summary>Beside it, for all who do not lead, as long as they do not.</summary>
    public EPassiveEffect[]? BonusWhenBehind { get; set; }
}

/// <summary>When new pickups come, in seconds.</summary>
public sealed class RulesPickupCycling
{
    public int Duration { get; set; }
    public int StartAt { get; set; }
    public int PickupRespawnDelay { get; set; }
    public EPickup[]? MendatoryPickup { get; set; }
    public EPickup[]? ExcludedPickup { get; set; }
}

/// <summary>Factors and durations of 0 change nothing.</summary>
public sealed class GameRulesGameplay
{
    public int CrystalThreshold { get; set; }
    public bool RecallBuddiesAtDeath { get; set; }
    public float RespawnTimeFactor { get; set; }
    public float RespawnInvincibilityDuration { get; set; }
    public float PlayerLifeFactor { get; set; }
    public float BuddyLifeFactor { get; set; }
    public int BigCrystalSpawnCount { get; set; }

    /// <summary>Crystals for whoever knocks an avatar out, beside those that it spills.</summary>
    public int KnockOutBounty { get; set; }

    /// <summary>Makes a knock-out spill more or less than the sheet PBGameplay says; 0 changes nothing.</summary>
    public float KnockOutSpillFactor { get; set; }
    public NoHitHeal? NoHitHeal { get; set; }
}

/// <summary>Whoever is left alone for so many seconds gets life back.</summary>
public sealed class NoHitHeal
{
    public bool Activated { get; set; }
    public float NoHitHealDuration { get; set; }
    public int NoHitHealPerSecond { get; set; }
}
