using PawBrawl.Online.Analytics;

namespace PawBrawl.Match.Minds;

/// <summary>Strikes a deposit. Its blows look like digging then.</summary>
public sealed class HarvestState(BuddyFightingState fightingState) : StrikingState(EBrainStateArenaSubState.Harvest, fightingState, EDurationType.Harvest)
{
    const string c_Dig = "Dig";

    public override void Enter()
    {
        base.Enter();
        Buddy.Animation.SetBool(c_Dig, true);
    }

    public override void Exit()
    {
        base.Exit();
        if (Buddy.InNetworkPipeline) Buddy.Animation.SetBool(c_Dig, false);
    }
}
