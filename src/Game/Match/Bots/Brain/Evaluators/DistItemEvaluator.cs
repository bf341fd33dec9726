using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Rules;

namespace PawBrawl.AI;

/// <summary>How near the thing is that the mission would collect.</summary>
public sealed class DistItemEvaluator : EvaluatorBase
{
    protected override float EvaluateProperty() => Nearness(Mission switch
    {
        EBotMissionState.CrystalPickUp => Bot.AIBrain.FindBestCrystalItem(isOmniscient: false),
        EBotMissionState.HealthPickUp => Bot.AIBrain.FindBestItem(EPickup.Life, isOmniscient: false, goInvestigate: true),
        _ => null,
    });
}
