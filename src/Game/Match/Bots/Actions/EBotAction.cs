/*
 * Identifies each kind of step a bot can take.
 */
namespace PawBrawl.Match.Bots.Actions;

/// <summary>The steps of which missions are made.</summary>
public enum EBotAction
{
    None = -1, StandByAction, WaitCooldown, WaitRandomTime, WaitEvent,
    GoToProximity, GoToRange, GoOnPosition, GoToOpponentRange, ChaseProximity, ChaseRange,
    SpawnAttackBuddy, SpawnDefendBuddy, SpawnHarvestBuddy, SpawnRandomBuddy, RecallBuddy,
    Attack, Harvest, Ultimate,
    /// <summary>
    /// Stays last: counting from StandByAction at 0, it equals 18, the number of steps.
    /// </summary>
    Count,
}
