using Newtonsoft.Json.Linq;
using PawBrawl.Data.Loadouts;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Online.Modules;

/// <summary>Settings of the running service that are the same for all players.</summary>
public sealed class PlayFabTitleData : PlayFabDataDeserializer
{
    /// <summary>The oldest build that may play; without one, none may.</summary>
    public int? MinAppVersion { get; set; }
    public MaintenanceData? Maintenance { get; set; }

    /// <summary>The lobby offers private rooms.</summary>
    public bool EnablePrivateRoom { get; set; }
    public GameplayData? Gameplay { get; set; }
    public StarterPackItemsData? StarterPackItems { get; set; }

    /// <summary>All rule sets of matches, as designers write them.</summary>
    public JArray? GameRulesTab { get; set; }

    /// <summary>What the steps of the tutorial give.</summary>
    public FTUERewardsData[]? FTUERewards { get; set; }
    public int? MaximumInGameLatency { get; set; }
    public FusionServerMappingData? FusionServerMapping { get; set; }
}

public sealed class MaintenanceData
{
    public bool InProgress { get; set; }

    /// <summary>What players are told.</summary>
    public Data.Items.LocalizedPropertyData? Message { get; set; }
}

/// <summary>Seconds. What is missing in a record that is there is 0.</summary>
public sealed class GameplayData
{
    public int MatchDuration { get; set; }

    /// <summary>After which the search for a match ends.</summary>
    public int MatchmakingDuration { get; set; }

    /// <summary>The same for players who search alone, by their rank.</summary>
    public Dictionary<EZenithLeagueRankType, int>? MatchmakingDurations { get; set; }
    public int ReadyScreenDuration { get; set; }
}

/// <summary>A step that can be claimed for. What it gives is the services' word.</summary>
public sealed class FTUERewardsData
{
    public FTUEType FTUEType { get; set; }
    public string FTUEPart { get; set; } = "";
}

/// <summary>The networking region for each region of the services.</summary>
public sealed class FusionServerMappingData
{
    public Dictionary<string, string>? Mappings { get; set; }
}
