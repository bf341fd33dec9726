namespace PawBrawl.Match.Bots.Debuggers;

/// <summary>Listens to a bot's blackboard and tells the <see cref="MissionDebugger"/> what the bot weighs and chooses; to the first bot, until another is asked for.</summary>
public sealed class MissionDebuggerHelper : TQBehaviour
{
    VoduzBotBaseApp? m_VoduzBot;

    /// <summary>None without bots, and on servers.</summary>
    public static MissionDebuggerHelper? Instance { get; private set; }

    public void AssiociateDebuggerToBot(VoduzBotBaseApp bot)
    {
        StopListening();
        m_VoduzBot = bot;
        bot.BotBlackboard.OnMissionsChange += CreateMissionDisplay;
        bot.BotBlackboard.OnMissionsRevaluated += UpdateMissionDebugger;
        bot.BotBlackboard.OnCurrentMissionChange += UpdateChoosenMission;
        CreateMissionDisplay();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_VoduzBot is not { TQParent: not null } && VoduzBotBaseApp.Instances is [var first, ..]) AssiociateDebuggerToBot(first);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        StopListening();
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    void StopListening()
    {
        if (m_VoduzBot?.BotBlackboard is not { } blackboard) return;
        blackboard.OnMissionsChange -= CreateMissionDisplay;
        blackboard.OnMissionsRevaluated -= UpdateMissionDebugger;
        blackboard.OnCurrentMissionChange -= UpdateChoosenMission;
    }

    void CreateMissionDisplay()
    {
        if (MissionDebugger.Instance.Live() is not { } panel) return;
        panel.AssignBot(m_VoduzBot!);
        foreach (var mission in m_VoduzBot!.BotBlackboard.Missions) panel.CreateMissionDisplay(mission.MissionStateEnum);
        UpdateMissionDebugger();
        UpdateChoosenMission();
    }

    void UpdateMissionDebugger()
    {
        if (MissionDebugger.Instance.Live() is not { } panel) return;
        foreach (var mission in m_VoduzBot!.BotBlackboard.Missions)
        {
            panel.UpdateMissionEvaluation(mission.MissionStateEnum, mission.Evaluation);
            panel.IndicateWeightsToMission(mission.MissionStateEnum, mission.Evaluation != 0 ? mission.Evaluators : []);
        }
    }

    void UpdateChoosenMission() => MissionDebugger.Instance.Live()?.DisplayChoosenMethod(m_VoduzBot!);
}
