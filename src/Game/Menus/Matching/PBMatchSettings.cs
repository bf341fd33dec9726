using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Menus.Matching;

public enum EGameTypeOption { Public, Private, Solo, SoloDedicated, FTUE, Count }

/// <summary>The build of the match server that runs the match.</summary>
public enum EBuildAliasOption { Main, Debug }

/// <summary>The match that developers ask for in their menu. Most players leave it as it is.</summary>
public sealed class PBMatchSettings
{
    public EGameTypeOption GameType { get; set; }
    public EPawBrawlMap Map { get; set; }
    public int BotCount { get; set; }

    /// <summary>From 0, the gentlest, to 1; none when they shall be as good as the players.</summary>
    public float? BotDifficulty { get; set; }
    public string RoomCode { get; set; } = "";
    public string PublicQueueName { get; set; } = "";

    /// <summary>Every match counts as a public one.</summary>
    public bool DebugJoinAsPublic { get; set; }
    public bool Offline { get; set; }

    /// <summary>Of the match server; empty for the usual one.</summary>
    public string BuildAlias { get; set; } = "";
}
