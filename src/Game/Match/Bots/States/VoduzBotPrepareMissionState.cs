namespace PawBrawl.Match.Bots.States;

/// <summary>Looks around and decides.</summary>
public sealed class VoduzBotPrepareMissionState(VoduzBotBaseApp bot) : VoduzBotState(bot, EVoduzBotState.PrepareMission)
{
    public override void Enter()
    {
        base.Enter();
        Blackboard.BotMission = VoduzBotApp.AIBrain.DetermineNextMission();
        ChangeState(EVoduzBotState.Mission);
    }
}
