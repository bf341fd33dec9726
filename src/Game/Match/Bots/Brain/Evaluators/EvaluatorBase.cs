using System.Numerics;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Bots;
using PawBrawl.Match.Bots.Brain;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.AI;

/// <summary>
/// One reading of the match for one mission, and how much it counts. A class named as a column of the sheet
/// BotMissionParameters, with "Evaluator" behind it, is what that column means.
/// </summary>
public abstract class EvaluatorBase
{
    protected VoduzBotBaseApp Bot { get; private set; } = null!;
    protected PBBotBlackboard Blackboard => Bot.BotBlackboard;
    protected VoduzNetworker Avatar => Blackboard.VoduzNetworker;
    protected EBotMissionState Mission { get; private set; } = EBotMissionState.None;

    public string Column { get; private set; } = "";
    public MissionSubParameter Parameter { get; private set; }

    /// <summary>The last reading, its weight, and what came of them.</summary>
    public float BaseEvaluation { get; private set; }
    public float RSDModifierValue { get; private set; }
    public float FinalEvaluation { get; private set; }

    public float ComputeEvaluationProperty()
    {
        // What counts for nothing need not be looked at.
        if (RSDModifierValue == 0) return 0;
        float reading = EvaluateProperty(), floor = BotBalancingHelper.c_ZeroEstimation;
        BaseEvaluation = reading > floor ? Parameter.Reverse ? 1 - reading : reading : floor;
        return FinalEvaluation = (Parameter.Substract ? -1 : 1) * RSDModifierValue * BaseEvaluation;
    }

    /// <summary>Usually between 0 and 1.</summary>
    protected abstract float EvaluateProperty();

    /// <summary>1 at the avatar's feet, 0 far away or for nothing.</summary>
    protected float Nearness(EntityNetworker? of) =>
        of != null ? 1 - Math.Min(Vector3.Distance(of.Object.Position, Avatar.Object.Position), BotBalancingHelper.c_MaxDistanceConsidered) / BotBalancingHelper.c_MaxDistanceConsidered : 0;

    internal void Setup(VoduzBotBaseApp bot, EBotMissionState mission, string column, BotMissionParametersRSD row)
    {
        (Bot, Mission, Column, Parameter) = (bot, mission, column, row.GetSubParameter(column));
        float sum = BotMissionParametersRSD.GetSumParameter(mission);
        RSDModifierValue = sum != 0 ? Parameter.Coefficient / sum : 0;
    }
}
