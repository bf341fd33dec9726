using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Bots.Missions;

namespace PawBrawl.Match.Bots;

/// <summary>The tutorial's bot: it does what the lesson allows, and waits otherwise.</summary>
public sealed class VoduzBotFTUEApp : VoduzBotBaseApp
{
    /// <summary>What the lesson allows just now.</summary>
    public List<EBotMissionState> AvailableMission { get; private set; } = [];

    /// <summary>The deposit that it must mine, if the lesson says so.</summary>
    public CrystalBaseNetworker? CrystalForcedTarget { get; set; }

    /// <summary>Takes the list itself: missions that are to be done once remove themselves from it.</summary>
    public void SetAvailableMission(List<EBotMissionState> missions) => AvailableMission = missions;

    protected override BotMissionBaseApp InitBotMissionApp() => new BotFTUEMissionApp(this);
}
