using Newtonsoft.Json.Linq;

namespace PawBrawl.Online.Modules;

public sealed class MaintenanceData
{
    public bool InProgress { get; set; }
}

/// <summary>Settings of the running service that are the same for all players.</summary>
public sealed class PlayFabTitleData : PlayFabDataDeserializer
{
    /// <summary>The oldest build that may play; without one, none may.</summary>
    public int? MinAppVersion { get; set; }
    public MaintenanceData? Maintenance { get; set; }

    /// <summary>All rule sets of matches, as designers write them.</summary>
    public JArray? GameRulesTab { get; set; }
}
