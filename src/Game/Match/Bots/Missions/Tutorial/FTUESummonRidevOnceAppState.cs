using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Bots.Actions.Tutorial;

namespace PawBrawl.Match.Bots.Missions.Tutorial;

public sealed class FTUESummonRidevOnceAppState(VoduzBotFTUEApp bot) : FTUEMissionState(bot, EBotMissionState.FTUESummonRidevOnce, new SpawnRidevBuddyActionState(bot));
