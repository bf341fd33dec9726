using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Bots.Actions.Tutorial;

namespace PawBrawl.Match.Bots.Missions.Tutorial;

public sealed class FTUEWaitMissionOnce(VoduzBotFTUEApp bot) : FTUEMissionState(bot, EBotMissionState.FTUEWaitOnce, new WaitCustomTimeOnceActionState(bot, 1));
