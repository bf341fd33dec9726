using Newtonsoft.Json.Linq;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Online.Modules;

public sealed class MaintenanceData
{
    public bool InProgress { get; set; }
}

/// <summary>All in seconds.</summary>
public sealed class GameplayData
{
    public int MatchDuration { get; set; }

    /// <summary>How long a search for other players lasts; for some who search alone it is another time, by their rank.</summary>
    public int MatchmakingDuration { get; set; }
    public Dictionary<EZenithLeagueRankType, int>? MatchmakingDurations { get; set; }
    public int ReadyScreenDuration { get; set; }
}

public sealed class FusionServerMappingData
{
    /// <summary>Regions in which players meet, by the places of match servers.</summary>
    public Dictionary<string, string>? Mappings { get; set; }
}

/// <summary>Settings of the running service that are the same for all players.</summary>
public sealed class PlayFabTitleData : PlayFabDataDeserializer
{
    /// <summary>The oldest build that may play; without one, none may.</summary>
    public int? MinAppVersion { get; set; }
    public MaintenanceData? Maintenance { get; set; }
    public GameplayData? Gameplay { get; set; }
    public FusionServerMappingData? FusionServerMapping { get; set; }

    /// <summary>All rule sets of matches, as designers write them.</summary>
    public JArray? GameRulesTab { get; set; }
}
