namespace PawBrawl.Tutorials.Adventure;

/// <summary>The first buddy that was won on the adventure's road.</summary>
public sealed class FirstBuddyBuddyAdventure(PBRewardEarnedManager manager) : RewardEarnedInstruction(manager, Says("InjuriedFluffkin"), Says("ShelterPart1"))
{
    protected override void ObjectiveReach()
    {
        base.ObjectiveReach();
        Fsm!.SetState(EPBRewardEarnedSubState.End);
    }
}
