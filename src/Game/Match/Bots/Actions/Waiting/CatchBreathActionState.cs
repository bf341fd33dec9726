using System.Numerics;

namespace PawBrawl.Match.Bots.Actions;

/// <summary>Stays where nobody sees it; anywhere else it does not stop.</summary>
public sealed class CatchBreathActionState(VoduzBotBaseApp bot) : WaitBaseActionState(bot, EBotAction.WaitRandomTime)
{
    const float c_Seconds = 2, c_IsFound = 4;

    protected override float WaitingTime => VoduzBotNetworker.IsInvisible ? c_Seconds : 0;

    /// <summary>Whoever is found, or soon will be, runs on.</summary>
    public override void Update()
    {
        base.Update();
        if (!IsOver() && (!VoduzBotNetworker.IsInvisible || IsAnybodyNear())) TerminateAction();
    }

    bool IsAnybodyNear()
    {
        for (int i = 0; i < Blackboard.OpponentPlayersInSight.Count; i++)
            if (Blackboard.OpponentPlayersInSight[i].Live() is { } opponent && Vector3.Distance(opponent.Object.Position, VoduzBotNetworker.Object.Position) < c_IsFound) return true;
        return false;
    }
}
