using System.Globalization;
using PawBrawl.AI;
using PawBrawl.App.Timing;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Bots.Brain;
using PawBrawl.Match.Bots.Missions;
using PawBrawl.Match.Networked;

namespace PawBrawl.Match.Bots.Debuggers;

/// <summary>Shows why a bot does what it does: the score of each mission, the chosen one in green, and what each score is made of.</summary>
public sealed class MissionDebugger : TQBehaviour
{
    const float c_RefreshesPerSecond = 5;

    static readonly Color s_BaseMissionColor = new(0.8f, 0.8f, 0.8f), s_ChoosenMissionColor = new(0.3f, 1, 0.3f), s_AgainstColor = new(1, 0.6f, 0);

    readonly TimeLimiter m_Limiter = new(c_RefreshesPerSecond);
    readonly Dictionary<EBotMissionState, SceneObject> m_Missions = [];
    VoduzBotBaseApp? m_VoduzBot;
    bool m_ShowsParameters;

    /// <summary>None without bots, and on servers.</summary>
    public static MissionDebugger? Instance { get; private set; }

    public void AssignBot(VoduzBotBaseApp bot)
    {
        m_VoduzBot = bot;
        foreach (var row in m_Missions.Values) row.Destroy();
        m_Missions.Clear();
        foreach (var mission in bot.MissionApp.Missions) m_Missions.Add(mission.MissionStateEnum, AddRow("MissionTemplate", Object.Find("Content")!));
        Refresh(bot);
    }

    /// <summary>Shows or hides all of it, for the first bot when none was assigned.</summary>
    public void DisplayMission()
    {
        if (m_VoduzBot == null && VoduzBotBaseApp.Instances is [var first, ..]) AssignBot(first);
        Object.SetActive(!Object.Active);
    }

    /// <summary>Shows or hides what the scores are made of.</summary>
    public void DisplayParameters() => m_ShowsParameters = !m_ShowsParameters;

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_VoduzBot is { TQParent: not null } bot && m_Limiter.CanProcess()) Refresh(bot);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    void Refresh(VoduzBotBaseApp bot)
    {
        var blackboard = bot.BotBlackboard;
        Write(Object, "BotText", string.Create(CultureInfo.InvariantCulture, $"{blackboard.VoduzNetworker.UnitName}, {blackboard.BotDifficulty:0.00}{DescribeTarget(blackboard.BotTarget)}"));
        Write(Object, "ActionText", $"{blackboard.BotState}: {blackboard.BotAction.Replace("ActionState", "")} + {blackboard.BotParallelAction}");
        foreach (var mission in bot.MissionApp.Missions) Show(mission, m_Missions[mission.MissionStateEnum], mission.MissionStateEnum == blackboard.BotMission);
    }

    void Show(BotMissionState mission, SceneObject row, bool isChosen)
    {
        var color = isChosen ? s_ChoosenMissionColor : s_BaseMissionColor;
        Write(row, "MissionName", mission.MissionStateEnum.ToString(), color);
        Write(row, "MissionEvaluation", mission.Evaluation.ToString("0.00", CultureInfo.InvariantCulture), color);
        var weights = row.Find("Weights")!;
        weights.SetActive(m_ShowsParameters && mission.Evaluation != 0);
        if (!weights.Active) return;
        int shown = 0;
        foreach (var evaluator in mission.Evaluators)
        {
            if (evaluator.RSDModifierValue == 0) continue;
            var line = weights.Children.ElementAtOrDefault(++shown).Live() ?? AddRow("WeightTemplate", weights);
            Write(line, Describe(evaluator), evaluator.FinalEvaluation < 0 ? s_AgainstColor : s_BaseMissionColor);
        }
    }

    static string DescribeTarget(EntityNetworker? target) => target == null ? "" : $", after {(target is VoduzNetworker avatar ? avatar.UnitName : target.Object.Name.Replace("(Clone)", ""))}";

    static string Describe(EvaluatorBase evaluator) =>
        string.Create(CultureInfo.InvariantCulture, $"{evaluator.Column}{(evaluator.Parameter.Reverse ? " reversed" : "")}: {evaluator.BaseEvaluation:0.000} x {evaluator.RSDModifierValue:0.000} = {evaluator.FinalEvaluation:0.000}");

    SceneObject AddRow(string template, SceneObject parent)
    {
        var row = Object.Find(template)!.Copy(parent);
        row.SetActive(true);
        return row;
    }

    static void Write(SceneObject root, string name, string text, Color? color = null)
    {
        if (root.Find(name) is { } part) Write(part, text, color);
    }

    static void Write(SceneObject part, string text, Color? color)
    {
        if (part.Get<Text>() is not { } shown) return;
        shown.Value = text;
        if (color is { } given) shown.Color = given;
    }
}
