using PawBrawl.Data.Sheets.General;

namespace PawBrawl.Data.Collection;

/// <summary>Somebody in the land who battles with his buddies.</summary>
public record struct TrainerData : IBaseData
{
    public string ID { get; set; }
    public bool ReadyToBattle { get; set; }
    public string DisplayName { get; set; }
    public EGameScene Land { get; set; }

    /// <summary>The duel is not over. When the program ends in it, he waits again.</summary>
    public bool IsInDuel { get; set; }
}
