namespace PawBrawl.Match.Bots.Missions;

/// <summary>A bot's missions, of which it is in one at a time.</summary>
public abstract class BotMissionBaseApp : TQObject
{
    readonly VoduzBotBaseApp m_VoduzBotApp;

    protected BotMissionBaseApp(VoduzBotBaseApp bot, params BotMissionState[] missions)
    {
        (m_VoduzBotApp, Missions) = (bot, missions);
        MissionStateMachine.SetDefaultOption(FSM.EQueue.Clear);
        MissionStateMachine.SetDefaultOption(FSM.EStack.Replace);
        MissionStateMachine.SetDefaultOption(FSM.EExit.DoNothing);
        foreach (var mission in missions) MissionStateMachine.RegisterState(mission);
        AddExistingTQComponent(MissionStateMachine);
        bot.BotBlackboard.Missions = missions;
    }

    public DynamicFSM MissionStateMachine { get; } = new("BotMissionStateFSM");
    public IReadOnlyList<BotMissionState> Missions { get; }

    /// <summary>Begins the one that the blackboard names.</summary>
    public void LaunchBotMission()
    {
        for (int i = 0; i < Missions.Count; i++)
            if (Missions[i].MissionStateEnum == m_VoduzBotApp.BotBlackboard.BotMission) MissionStateMachine.ChangeState(Missions[i].Reference);
    }

    /// <summary>Whatever it was just doing.</summary>
    public void CloseMission() => MissionStateMachine.TopState?.EndState();
}
