using System.Globalization;
using PawBrawl.AI;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Bots.States;

namespace PawBrawl.Match.Bots.Debuggers;

/// <summary>
/// Shows why a bot does what it does: the score of each mission, the chosen one in green, and what each score is made of.
/// <see cref="MissionDebuggerHelper"/> tells it.
/// </summary>
public sealed class MissionDebugger : TQBehaviour
{
    static readonly Color s_BaseMissionColor = new(0.8f, 0.8f, 0.8f), s_ChoosenMissionColor = new(0.3f, 1, 0.3f), s_OrangeColor = new(1, 0.6f, 0);

    readonly Dictionary<EBotMissionState, SceneObject> m_Missions = [];
    VoduzBotBaseApp? m_VoduzBot;
    EBotMissionState m_LastChoosenMission = EBotMissionState.None;
    Text m_CurrentAction = null!;
    bool m_ShowsParameters;

    /// <summary>None without bots, and on servers.</summary>
    public static MissionDebugger? Instance { get; private set; }

    /// <summary>The panel is empty until its missions are told.</summary>
    public void AssignBot(VoduzBotBaseApp bot)
    {
        (m_VoduzBot, m_LastChoosenMission) = (bot, EBotMissionState.None);
        Write(Object, "BotText", bot.BotBlackboard.VoduzNetworker.UnitName);
        foreach (var row in m_Missions.Values) row.Destroy();
        m_Missions.Clear();
    }

    public void CreateMissionDisplay(EBotMissionState mission)
    {
        var row = AddRow("MissionTemplate", Object.Find("Content")!);
        m_Missions.Add(mission, row);
        row.Find("Weights")!.SetActive(m_ShowsParameters);
        Write(row, "MissionName", mission.ToString(), s_BaseMissionColor);
        Write(row, "MissionEvaluation", "", s_BaseMissionColor);
    }

    /// <param name="score">0 for a mission that was not possible.</param>
    public void UpdateMissionEvaluation(EBotMissionState mission, float score)
    {
        if (m_Missions.TryGetValue(mission, out var row)) Write(row, "MissionEvaluation", score.ToString("0.00", CultureInfo.InvariantCulture));
    }

    public void DisplayChoosenMethod(VoduzBotBaseApp bot)
    {
        if (bot.BotBlackboard.BotMission == m_LastChoosenMission) return;
        SetColorMission(m_LastChoosenMission, s_BaseMissionColor);
        SetColorMission(m_LastChoosenMission = bot.BotBlackboard.BotMission, s_ChoosenMissionColor);
    }

    /// <summary>Readings that count for nothing are left out.</summary>
    public void IndicateWeightsToMission(EBotMissionState mission, IReadOnlyList<EvaluatorBase> evaluators)
    {
        if (!m_Missions.TryGetValue(mission, out var row)) return;
        var weights = row.Find("Weights")!;
        int shown = 0;
        foreach (var evaluator in evaluators)
        {
            if (evaluator.RSDModifierValue == 0) continue;
            // The first is the template.
            var line = weights.Children.ElementAtOrDefault(++shown).Live() ?? AddRow("WeightTemplate", weights);
            line.SetActive(true);
            Write(line, Describe(evaluator), evaluator.FinalEvaluation < 0 ? s_OrangeColor : s_ChoosenMissionColor);
        }
        for (int i = shown + 1; i < weights.Children.Count; i++) weights.Children[i].SetActive(false);
    }

    /// <summary>Shows or hides all of it.</summary>
    public void DisplayMission() => Object.SetActive(!Object.Active);

    /// <summary>Shows or hides what the scores are made of.</summary>
    public void DisplayParameters()
    {
        m_ShowsParameters = !m_ShowsParameters;
        foreach (var row in m_Missions.Values) row.Find("Weights")!.SetActive(m_ShowsParameters);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        FindComponent(out m_CurrentAction, "ActionText");
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_CurrentAction == null || m_VoduzBot is not { BotBlackboard: { } blackboard }) return;
        m_CurrentAction.Value = blackboard.BotState == EVoduzBotState.StandBy ? "StandBy" : $"{blackboard.BotAction.Replace("ActionState", "")} + {blackboard.BotParallelAction}";
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    void SetColorMission(EBotMissionState mission, Color color)
    {
        if (!m_Missions.TryGetValue(mission, out var row)) return;
        foreach (string part in (ReadOnlySpan<string>)["MissionName", "MissionEvaluation"])
            if (row.Find(part)?.Get<Text>() is { } text) text.Color = color;
    }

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
