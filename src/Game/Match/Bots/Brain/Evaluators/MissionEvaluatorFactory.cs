using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Bots;

namespace PawBrawl.AI;

/// <summary>Makes a mission's evaluators, one for each column of its sheet.</summary>
public static class MissionEvaluatorFactory
{
    const string c_NamespaceText = "PawBrawl.AI.", c_EndClassName = "Evaluator";

    /// <summary>None for a mission that the sheet does not have.</summary>
    public static EvaluatorBase[] CreateParameterEvaluators(VoduzBotBaseApp bot, EBotMissionState mission) =>
        BotMissionParametersRSD.GetMissionParameters(mission) is { } row ? [.. BotMissionParametersRSD.Columns.Select(column => Create(bot, mission, column, row)).OfType<EvaluatorBase>()] : [];

    static EvaluatorBase? Create(VoduzBotBaseApp bot, EBotMissionState mission, string column, BotMissionParametersRSD row)
    {
        if (typeof(EvaluatorBase).Assembly.GetType(c_NamespaceText + column + c_EndClassName) is not { } type)
        {
            TQLog.Warning(column + " not found! Is a BotMissionParameterRSD has the same name than BotMissionParameterEvaluator ");
            return null;
        }
        var made = (EvaluatorBase)Activator.CreateInstance(type)!;
        made.Setup(bot, mission, column, row);
        return made;
    }
}
