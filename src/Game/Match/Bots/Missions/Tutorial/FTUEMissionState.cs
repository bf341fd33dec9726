using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Bots.Actions;

namespace PawBrawl.Match.Bots.Missions.Tutorial;

/// <summary>Something that the tutorial asks of its bot. It is done as long as the lesson allows it.</summary>
public abstract class FTUEMissionState(VoduzBotFTUEApp bot, EBotMissionState mission, params BotActionState[] plan) : BotMissionState(bot, mission, plan)
{
    protected VoduzBotFTUEApp Bot => bot;

    public override bool CanMissionBeSelected() => bot.AvailableMission.Contains(MissionStateEnum);
    protected override bool InitBlackboardMembers() => true;
}
