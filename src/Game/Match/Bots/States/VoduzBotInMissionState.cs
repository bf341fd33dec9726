using PawBrawl.Data.Sheets.Match;

namespace PawBrawl.Match.Bots.States;

/// <summary>Does what it has decided to do.</summary>
public sealed class VoduzBotInMissionState(VoduzBotBaseApp bot) : VoduzBotState(bot, EVoduzBotState.Mission)
{
    public override void Enter()
    {
        base.Enter();
        if (Blackboard.BotMission == EBotMissionState.None) TQLog.Warning("Warning ! Start Mission State without mission assigned");
        Blackboard.TimeInMission = (float)World.Clock.SinceSceneLoad;
        VoduzBotApp.MissionApp.LaunchBotMission();
    }

    public override void Exit()
    {
        base.Exit();
        VoduzBotApp.MissionApp.CloseMission();
    }

    public override void OnMissionEnd()
    {
        if (!IsKnockedOut) ChangeState(EVoduzBotState.PrepareMission);
    }
}
